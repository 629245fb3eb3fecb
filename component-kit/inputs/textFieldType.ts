/*
 * Chooses the on-screen keyboard from the type of a field, the platform and, for passwords,
 * whether the text is shown.
 */
import { type KeyboardTypeOptions, Platform } from 'react-native';

export type TextFieldType = 'text' | 'number' | 'password' | 'tel' | 'email';

/** The keyboard that comes up for a kind of text. */
export function keyboardOf(
  type: TextFieldType,
  showsPassword: boolean,
  system: string = Platform.OS,
): KeyboardTypeOptions {
  switch (type) {
    case 'number':
      return system === 'ios' ? 'numbers-and-punctuation' : 'numeric';
    case 'tel':
      return 'phone-pad';
    case 'email':
      return 'email-address';
    case 'password':
      // Only a shown password outside iOS gets its own keyboard; a hidden one gets the default.
      return showsPassword && system !== 'ios' ? 'visible-password' : 'default';
    default:
      return 'default';
  }
}
