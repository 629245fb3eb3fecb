import type { TextStyle } from 'react-native';

export function isRightToLeft(): boolean {
  return document.documentElement.dir === 'rtl';
}

const fromTheRight: TextStyle = { textAlign: 'right' };

/** A browser aligns a text by its first letter, and would put a Latin name on the wrong side of an Arabic page. */
export const fromLineStart = (): TextStyle | undefined => (isRightToLeft() ? fromTheRight : undefined);
