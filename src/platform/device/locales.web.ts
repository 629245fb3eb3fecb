import type { DeviceLocale } from './locales';

/** Not read with `expo-localization`, which collects everything about a region and would delay the first screen. */
export function deviceLocales(): DeviceLocale[] {
  return navigator.languages.map((tag) => {
    const [languageCode = '', ...others] = tag.split('-');
    return { languageCode, regionCode: others.find((part) => /^([A-Z]{2}|\d{3})$/.test(part)) };
  });
}
