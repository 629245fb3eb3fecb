import type { DeviceLocale } from './locales';

let current: DeviceLocale[] = [{ languageCode: 'en', regionCode: 'GB' }];

/** For tests: sets the languages of the device. */
export function setDeviceLocales(locales: DeviceLocale[]): void {
  current = locales;
}

export const deviceLocales = (): DeviceLocale[] => current;
