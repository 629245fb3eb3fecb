/** The database files of the instruction set, one for each platform. */
export const questionPathFiles = { v1: 'questionPath.db', v2: 'questionPath_v2.db' } as const;
