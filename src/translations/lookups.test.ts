import { expect, it } from 'vitest';
import { translationDe } from './de';
import { translationEn } from './en';
import { findEnglishTexts, sources } from './testing/englishTexts';

const keysOf = (pattern: RegExp) => [
  ...new Set(sources.flatMap((code) => [...code.matchAll(pattern)].map(([, key = '']) => key))),
];
const key = String.raw`'([a-zA-Z]\w*(?:\.[\w-]+)+)'`;
const lookup = String.raw`\b(?:t|translate)\(\s*`;
// All tables but the English one have the same keys, so one is enough.
const rows = Object.keys(translationDe);

it('the tables have a row for every key that the code looks up', () => {
  const groups = new Set(rows.map((row) => row.split('.')[0]));
  const lookedUp = keysOf(new RegExp(lookup + key, 'g'));
  // Keys in a list or a record, beside their English text.
  const listed = keysOf(new RegExp(String.raw`${key},\s*(?:\w+: )?['"][A-Z{]`, 'g')).filter((found) =>
    groups.has(found.split('.')[0]),
  );
  expect(lookedUp.length).toBeGreaterThan(300);
  const missing = [...new Set([...lookedUp, ...listed])].filter(
    (found) => !rows.includes(found) && !found.startsWith('component_lib.'),
  );
  expect(missing).toEqual([]);
});

it('the tables have rows that begin like every key that the code puts together', () => {
  const beginnings = keysOf(new RegExp(`${lookup}\`([\\w.-]+)\\$\\{`, 'g'));
  expect(beginnings).not.toEqual([]);
  expect(beginnings.filter((beginning) => !rows.some((row) => row.startsWith(beginning)))).toEqual([]);
});

it('the English table has every text that is looked up without a default', () => {
  const bare = keysOf(new RegExp(String.raw`${lookup}${key}\s*(?:\)|,\s*\{)`, 'g'));
  expect(bare.filter((found) => !Object.hasOwn(translationEn, found))).toEqual([]);
});

it('an English text shows every value that the other languages show', () => {
  const valuesIn = (text: string) => [...text.matchAll(/\{\{(\w+)\}\}/g)].map(([, name]) => name!);
  const faults = [...findEnglishTexts()].flatMap(([name, english]) =>
    valuesIn(translationDe[name as keyof typeof translationDe]).flatMap((value) =>
      valuesIn(english).includes(value) ? [] : `${name}: ${value}`,
    ),
  );
  expect(faults).toEqual([]);
});
