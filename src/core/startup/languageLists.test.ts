import { expect, it } from 'vitest';
import { translationEn } from '@/translations/en';
import { getActiveLanguage, getFromLangJson } from './languageLists';

const listOf = (length: number) => (key: string, defaultText: string) => {
  const position = Number(key.split('.').at(-1));
  return position < length ? `entry ${position}` : defaultText;
};

it.each([
  [20, 'v2', [0, 1, 2, 5, 6, 8, 15]],
  [5, 'v2', [0, 1, 2]],
  [4, undefined, [0, 1, 2, 3]],
  [0, 'v1', []],
])('of a list of %i a driver of %s gets the entries %j', (length, generation, positions) => {
  const entries = getFromLangJson(listOf(length), 'setting.systemInfo', generation);
  expect(entries).toEqual(positions.map((position) => `entry ${position}`));
});

it('names the language in use, if the list has it', () => {
  const english: Record<string, string> = translationEn;
  const options = getFromLangJson((key, text) => english[key] ?? text, 'setting.languageOptions', 'v2');
  expect(options.map(({ key }) => key)).toEqual(['en', 'nl', 'de', 'es', 'fr', 'it', 'pl']);
  expect(getActiveLanguage(options)).toBe('English');
  expect(getActiveLanguage(options.slice(1))).toBeUndefined();
});
