import type { TextTable } from 'component-kit/locales/kitTexts';
import { translationEn } from './en';

/** The app's texts by language code and key, loaded at the first use of the language. Missing texts are English. */
export const languageTables = {
  en: async () => translationEn,
  nl: async () => (await import('./nl')).translationNl,
  ar: async () => (await import('./ar')).translationAr,
  bg: async () => (await import('./bg')).translationBg,
  cs: async () => (await import('./cs')).translationCs,
  da: async () => (await import('./da')).translationDa,
  de: async () => (await import('./de')).translationDe,
  es: async () => (await import('./es')).translationEs,
  et: async () => (await import('./et')).translationEt,
  fi: async () => (await import('./fi')).translationFi,
  fr: async () => (await import('./fr')).translationFr,
  hr: async () => (await import('./hr')).translationHr,
  hu: async () => (await import('./hu')).translationHu,
  it: async () => (await import('./it')).translationIt,
  lt: async () => (await import('./lt')).translationLt,
  lv: async () => (await import('./lv')).translationLv,
  no: async () => (await import('./no')).translationNo,
  pl: async () => (await import('./pl')).translationPl,
  pt: async () => (await import('./pt')).translationPt,
  ro: async () => (await import('./ro')).translationRo,
  ru: async () => (await import('./ru')).translationRu,
  sk: async () => (await import('./sk')).translationSk,
  sl: async () => (await import('./sl')).translationSl,
  sr: async () => (await import('./sr')).translationSr,
  tr: async () => (await import('./tr')).translationTr,
  uk: async () => (await import('./uk')).translationUk,
  sv: async () => (await import('./sv')).translationSv,
} satisfies Record<string, () => Promise<TextTable>>;
