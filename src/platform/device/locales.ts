import { getLocales } from 'expo-localization';

export interface DeviceLocale {
  languageCode: string;
  regionCode?: string;
}

/** The languages that the driver prefers on this device, the best first. */
export function deviceLocales(): DeviceLocale[] {
  return getLocales().flatMap(({ languageCode, regionCode }) =>
    languageCode ? [{ languageCode, regionCode: regionCode ?? undefined }] : [],
  );
}
