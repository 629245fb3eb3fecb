import { createContext, useContext } from 'react';

type TranslationValues = Readonly<Record<string, string | number | undefined>>;

/** The app's text lookup: the text of the active language under the key, else the English one given here. */
export type Translate = (key: string, defaultText: string, values?: TranslationValues) => string;

/** Without an app around it, the kit speaks English. */
export const translateToEnglish: Translate = (_key, defaultText) => defaultText;

/** The app hands in its own text lookup here: `<TranslateContext value={translate}>`. */
export const TranslateContext = createContext<Translate>(translateToEnglish);

export function useTranslate(): Translate {
  return useContext(TranslateContext);
}
