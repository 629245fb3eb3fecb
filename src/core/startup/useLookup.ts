import { useSyncExternalStore } from 'react';
import { i18n } from './i18n';

type Lookup = typeof i18n.t;

// A new function for every language, so that components and memoised values with the old texts are made again.
let lookup: Lookup = i18n.t.bind(i18n);
i18n.on('languageChanged', () => {
  lookup = i18n.t.bind(i18n);
});

const onLanguageChange = (listener: () => void) => i18n.on('languageChanged', listener);

/** The lookup that the app hands to `TranslateContext`, from where every component takes it with `useTranslate`. */
export function useLookup(): Lookup {
  return useSyncExternalStore(onLanguageChange, () => lookup);
}
