import type { DeviceLocale } from './locales';

let current: DeviceLocale[] = [{ languageCode: 'en', regionCode: 'GB' }];

/** For tests: a device set to other languages. */
export function setDeviceLocales(locales: DeviceLocale[]): void {
  current = locales;
}

export const deviceLocales = (): DeviceLocale[] => current;
