/*
 * Runs `registerLocale` twice over three small tables, one with a text of its own, one empty and
 * one in a language without kit texts.
 */
import { expect, it } from 'vitest';
import { registerLocale } from './registerLocale';

it('adds the texts of the kit to the six languages it speaks, and the texts of the app win', () => {
  const resources = {
    en: { translation: { 'login.title': 'Sign in', 'component_lib.calendar.save': 'Keep' } },
    de: { translation: {} },
    pl: { translation: { 'login.title': 'Zaloguj' } },
  };
  registerLocale(resources);
  // The tables are changed in place, so this has to be a deep copy.
  const once = structuredClone(resources);
  registerLocale(resources);
  expect(resources).toEqual(once);

  expect(resources.en.translation).toMatchObject({
    'login.title': 'Sign in',
    'component_lib.calendar.save': 'Keep',
    'component_lib.text_bubblev2.open_map': 'Open map',
  });
  expect(resources.de.translation).toHaveProperty(['component_lib.text_bubblev2.open_map'], 'Karte öffnen');
  // The kit has no Polish, so this table keeps its one entry and gains nothing.
  expect(resources.pl.translation).toEqual({ 'login.title': 'Zaloguj' });
});
