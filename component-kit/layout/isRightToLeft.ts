import { I18nManager, type TextStyle } from 'react-native';

export function isRightToLeft(): boolean {
  return I18nManager.isRTL;
}

/** Nothing to set: phones align every text with the start of the line, whatever its letters are. */
export const fromLineStart = (): TextStyle | undefined => undefined;
