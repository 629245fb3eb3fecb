import { createContext, useContext } from 'react';
import { type Translate, translateToEnglish } from './translate';

/** The app hands in its own text lookup here: `<TranslateContext value={translate}>`. */
export const TranslateContext = createContext<Translate>(translateToEnglish);

export function useTranslate(): Translate {
  return useContext(TranslateContext);
}
