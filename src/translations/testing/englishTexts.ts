import { globSync, readFileSync } from 'node:fs';
import { translationDe } from '../de';
import { translationEn } from '../en';

/** The code of the app, in which texts are looked up. */
export const sources = globSync('src/**/*.{ts,tsx}')
  .filter((file) => !/\.test\.|testing|translations/.test(file))
  .map((file) => readFileSync(file, 'utf8'));

const quoted = String.raw`('(?:[^'\\]|\\.)*'|"(?:[^"\\]|\\.)*")`;

/** The English texts by key. Most stand in the code beside their key, the others in the English table. */
export function findEnglishTexts(): Map<string, string> {
  const code = sources.join('\n');
  const beside = new Map(
    [...code.matchAll(new RegExp(`'([\\w.-]+)',\\s*${quoted}`, 'g'))].map(([, key = '', text = '']) => [
      key,
      text.slice(1, -1).replace(/\\(.)/g, '$1'),
    ]),
  );
  const inTable = new Map<string, string>(Object.entries(translationEn));
  return new Map(
    Object.keys(translationDe).flatMap((key) => {
      const text = inTable.get(key) ?? beside.get(key);
      return text === undefined ? [] : [[key, text]];
    }),
  );
}
