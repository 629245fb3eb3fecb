import { moment } from 'component-kit/utils/moment';
import { beforeEach, describe, expect, it, vi } from 'vitest';

// Each start loads the date languages again, and moment would warn about that each time.
moment.suppressDeprecationWarnings = true;
beforeEach(() => vi.resetModules());

/** Starts the app on a device with these languages. `lastLanguage` is the language of the last run. */
async function start(deviceLanguages: string[], lastLanguage?: string) {
  const { setDeviceLocales } = await import('@/platform/device/locales.node');
  const { keyValueStore } = await import('@/platform/storage/keyValueStore');
  const { storedLanguageKey } = await import('component-kit/utils/languageDetector');
  const { shownDialogs } = await import('@/platform/screen/dialogs.node');
  const { restarts } = await import('@/platform/lifecycle/restart.node');
  const { restartLayout } = await import('@/platform/screen/writingDirection.node');
  const { getDateLocale } = await import('component-kit/utils/dateLocale');
  const { languageTables } = await import('@/translations/languageTables');
  const { i18n } = await import('./i18n');
  const { startTranslations } = await import('./startTranslations');
  setDeviceLocales(deviceLanguages.map((languageCode) => ({ languageCode })));
  if (lastLanguage) await keyValueStore.setItem(storedLanguageKey, lastLanguage);
  Object.assign(languageTables, {
    sv: async () => ({
      'a.b': 'Hej',
      'a.b.c': 'Hej {{name}}',
      legs: 'En sträcka',
      legs_plural: '{{count}} sträckor',
    }),
    fi: () => Promise.reject(new Error('no network')),
  });
  await startTranslations();
  const stored = () => keyValueStore.getItem(storedLanguageKey);
  return { i18n, shownDialogs, restarts, restartLayout, getDateLocale, stored };
}

describe('the language at a start', () => {
  it.each([
    ['the first of the device that the app speaks', ['ja', 'de', 'fr'], undefined, 'de'],
    ['English when the app speaks none of them', ['ja'], undefined, 'en'],
    ['the one chosen last', ['fr'], 'nl', 'nl'],
  ])('is %s', async (_what, languages, last, expected) => {
    const { i18n, getDateLocale, stored } = await start(languages, last);
    expect([i18n.language, getDateLocale(), await stored()]).toEqual([expected, expected, expected]);
  });
});

describe('a text', () => {
  it('comes from the table, else from the lookup, else is the key', async () => {
    const { i18n } = await start(['sv']);
    expect(i18n.t('a.b', 'Hello')).toBe('Hej');
    expect(i18n.t('a.b.c', { name: '$& {{x}}' })).toBe('Hej $& {{x}}');
    expect(i18n.t('a.missing', 'Hello {{name}}', { name: 'Jo' })).toBe('Hello Jo');
    expect(i18n.t('constructor')).toBe('constructor');
    expect(i18n.t('a.missing', '')).toBe('');
    expect([1, 3].map((count) => i18n.t('legs', { count }))).toEqual(['En sträcka', '3 sträckor']);
  });

  it('is English while the table of the language cannot be loaded', async () => {
    const { i18n } = await start(['sv']);
    await i18n.changeLanguage('fi');
    expect([i18n.t('a.b', 'Hello'), i18n.t('setting.systemInfo.0')]).toEqual(['Hello', 'App version']);
  });

  it('is in the language chosen last when an earlier choice takes longer to load', async () => {
    const { i18n } = await start(['en']);
    const { languageTables } = await import('@/translations/languageTables');
    const late = Promise.withResolvers<Record<string, string>>();
    Object.assign(languageTables, { et: () => late.promise });
    const first = i18n.changeLanguage('et');
    await i18n.changeLanguage('sv');
    late.resolve({ 'a.b': 'Tere' });
    await first;
    expect([i18n.language, i18n.t('a.b')]).toEqual(['sv', 'Hej']);
  });

  it('comes from the component kit where the table has none', async () => {
    const { i18n } = await start(['de']);
    expect(i18n.t('component_lib.calendar.cancel', 'Cancel')).toBe('Abbrechen');
  });

  it('loses a placeholder that has no value', async () => {
    const { i18n } = await start(['en']);
    expect(i18n.t('x', 'Vehicle {{licensePlate}} is taken.')).toBe('Vehicle is taken.');
  });
});

describe('the writing direction', () => {
  it('asks for a restart when the language needs the other one', async () => {
    const { i18n, shownDialogs, restarts, restartLayout } = await start(['en']);
    expect(shownDialogs).toHaveLength(0);
    await i18n.changeLanguage('ar');
    await vi.waitFor(() => expect(shownDialogs).toHaveLength(1));
    // The dialog is in Arabic, the language that the driver has just chosen.
    const ofDialog = (part: string) => i18n.t(`popup.change_language.${part}`);
    expect(shownDialogs[0]?.title).toBe(ofDialog('title'));
    shownDialogs[0]?.press(ofDialog('later'));
    expect(restarts.count).toBe(0);
    shownDialogs[0]?.press(ofDialog('ok'));
    expect(restarts.count).toBe(1);
    restartLayout();
    await i18n.changeLanguage('nl');
    await vi.waitFor(() => expect(shownDialogs).toHaveLength(2));
  });

  it('stays when the driver goes back to the old language before the restart', async () => {
    const { i18n, shownDialogs, restartLayout } = await start(['en']);
    await i18n.changeLanguage('ar');
    await vi.waitFor(() => expect(shownDialogs).toHaveLength(1));
    await i18n.changeLanguage('en');
    restartLayout();
    const { isRightToLeft } = await import('@/platform/screen/writingDirection');
    expect([isRightToLeft(), shownDialogs.length]).toEqual([false, 1]);
  });
});
