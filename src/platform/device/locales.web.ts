import type { DeviceLocale } from './locales';

/** The browser's languages. Asking for all that it knows of a region would take longer than a first screen. */
export function deviceLocales(): DeviceLocale[] {
  return navigator.languages.map((tag) => {
    const [languageCode = '', ...others] = tag.split('-');
    return { languageCode, regionCode: others.find((part) => /^([A-Z]{2}|\d{3})$/.test(part)) };
  });
}
