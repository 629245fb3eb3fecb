import { useSyncExternalStore } from 'react';
import { i18n } from './i18n';

const onLanguageChange = (listener: () => void) => i18n.on('languageChanged', listener);
const translate: typeof i18n.t = i18n.t.bind(i18n);

/** The lookup of the app's texts. Whoever uses it is drawn anew when the language changes. */
export function useTexts(): typeof translate {
  useSyncExternalStore(onLanguageChange, () => i18n.language);
  return translate;
}
