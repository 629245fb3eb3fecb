import type { TextStyle } from 'react-native';

export function isRightToLeft(): boolean {
  return document.documentElement.dir === 'rtl';
}

const fromTheRight: TextStyle = { textAlign: 'right' };

/** A browser goes by the first letter: it would put a name in Latin letters at the far side of an Arabic page. */
export const fromLineStart = (): TextStyle | undefined => (isRightToLeft() ? fromTheRight : undefined);
