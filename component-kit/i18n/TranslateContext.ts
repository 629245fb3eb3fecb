import { createContext, useContext } from 'react';

type TranslationValues = Readonly<Record<string, string | number | undefined>>;

/** The app's text lookup. Returns the text for the key in the driver's language, or else the given English one. */
export type Translate = (key: string, defaultText: string, values?: TranslationValues) => string;

/** Used outside the app. */
export const translateToEnglish: Translate = (_key, defaultText) => defaultText;

/** The app provides its text lookup here: `<TranslateContext value={translate}>`. */
export const TranslateContext = createContext<Translate>(translateToEnglish);

export function useTranslate(): Translate {
  return useContext(TranslateContext);
}
