import { expect, it } from 'vitest';
import { store } from '@/core/store/store';
import { shownDialogs } from '@/platform/screen/dialogs.node';
import { keyValueStore } from '@/platform/storage/keyValueStore';
import { i18n } from './i18n';
import { onLanguageSelected } from './onLanguageSelected';

it('makes the language that of the app, its requests and its next start', async () => {
  store.dispatch({ type: 'UPDATE_LANGUAGE_SELECTION', payload: true });
  onLanguageSelected({ key: 'de', label: 'German' });
  expect(store.getState().language).toMatchObject({
    language: 'de',
    activeLanguage: 'German',
    showLanguageSelectionCard: false,
  });
  expect(i18n.language).toBe('de');
  expect(JSON.parse((await keyValueStore.getItem('active_language')) ?? '')).toEqual({
    activeLanguage: 'German',
    key: 'de',
  });
});

it('changes nothing without a code', () => {
  const before = store.getState().language;
  onLanguageSelected({ label: 'Klingon' });
  expect(store.getState().language).toBe(before);
  expect(shownDialogs.at(-1)?.title).toBe('Not implemented');
});
