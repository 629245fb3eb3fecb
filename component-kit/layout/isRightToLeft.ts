import { I18nManager, type TextStyle } from 'react-native';

export function isRightToLeft(): boolean {
  return I18nManager.isRTL;
}

/** A phone begins every text where the driver's lines begin, whatever its letters. */
export const fromLineStart = (): TextStyle | undefined => undefined;
