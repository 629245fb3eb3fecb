/*
 * Checks the unpacking of backend data against Node's own zlib, and the mapping between log
 * features and backend codes in both directions.
 */
import { deflateSync } from 'node:zlib';
import { expect, it } from 'vitest';
import { decompressUsingInflate } from './compressionUtils';
import { getFeatureTypes, getLogType } from './logFeatureTypes';

it('unpacks what the backend packed, and throws on anything else', () => {
  const planning = [{ id: 7, comment: 'Café — 5 €' }];
  const pack = (text: string) => deflateSync(text).toString('base64');
  expect(decompressUsingInflate(pack(JSON.stringify(planning)))).toEqual(planning);
  // One input for each stage that can fail: base64, the zlib stream and the JSON inside it.
  for (const broken of ['?', btoa('no stream'), pack('{"id":')]) {
    expect(() => decompressUsingInflate(broken)).toThrow();
  }
});

it('files every feature under a code, and finds the features of a code again', () => {
  expect(['LOCATIONS', 'COMMUNICATION', 'SERVICETIMES', 'CONFIG'].map(getLogType)).toEqual([
    'F_SERVER',
    'F_SERVER',
    'F_PLYX',
    'F_PLYX',
  ]);
  expect(getFeatureTypes('F_SERVER')).toEqual(['LOCATIONS', 'COMMUNICATION', 'OTHER']);
  expect(getFeatureTypes('F_PLYX')).toEqual(['CONFIG', 'GENERAL']);
  // A name inherited from Object.prototype must not pass for a code.
  expect(getFeatureTypes('toString')).toBeUndefined();
});
