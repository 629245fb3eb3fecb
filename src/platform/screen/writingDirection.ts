import { I18nManager } from 'react-native';

/** Whether the screens are laid out from right to left now. */
export function isRightToLeft(): boolean {
  return I18nManager.isRTL;
}

/** Resolves when the device has saved the direction. The screens use it after a restart. */
export async function setRightToLeft(flag: boolean): Promise<void> {
  I18nManager.allowRTL(flag);
  I18nManager.forceRTL(flag);
}

/** The screen reader of a phone uses the language of the device. */
export function announceLanguage(_languageCode: string): void {}
