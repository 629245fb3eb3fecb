import { I18nManager } from 'react-native';

/** The direction in which the screens are laid out now. */
export function isRightToLeft(): boolean {
  return I18nManager.isRTL;
}

/** Resolves when the device has taken the new direction; the screens follow it after a restart. */
export async function setRightToLeft(flag: boolean): Promise<void> {
  I18nManager.allowRTL(flag);
  I18nManager.forceRTL(flag);
}

/** A phone's screen reader takes its language from the device. */
export function announceLanguage(_languageCode: string): void {}
