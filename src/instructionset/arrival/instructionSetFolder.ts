import { documentsFolder } from '../../platform/files';

export const instructionSetFolder = `${documentsFolder}/is`;

/** Where a received instruction set lies until it is stored. */
export const instructionSetFile = (fileName: string): string => `${instructionSetFolder}/${fileName}`;
