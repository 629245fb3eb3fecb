/** The levels of a log line, by how serious they are. */
export const logLevels = { debug: 0, info: 1, warn: 2, error: 3, trace: 4 } as const;

export type LogLevel = keyof typeof logLevels;
