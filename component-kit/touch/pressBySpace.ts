import type { PressableProps } from 'react-native';

/** Phones press the focused element themselves. */
export function pressBySpace(_onPress: (() => void) | undefined): Pick<PressableProps, 'onKeyDown'> {
  return {};
}
