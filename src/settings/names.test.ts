import { expect, it } from 'vitest';
import { getShortName } from './getShortName';
import { getCurrentLanguage } from './languageObject';

it('finds a language by its code or its English name', () => {
  const german = { key: 'de', label: 'German' };
  expect(['de', 'german', 'xx', 'toString'].map(getCurrentLanguage)).toEqual([
    german,
    german,
    undefined,
    undefined,
  ]);
});

it('has initials for whatever is known of a name', () => {
  const names = [['smith', 'anna'], [null, 'anna'], ['smith', null], []];
  expect(names.map(([family, given]) => getShortName(family, given))).toEqual(['AS', 'A', 'S', '']);
});
