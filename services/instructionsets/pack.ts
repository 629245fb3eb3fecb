import { deflateSync } from 'node:zlib';

/** An instruction set as it travels: a zlib stream in base64. */
export const pack = (xml: string): string => deflateSync(xml).toString('base64');
