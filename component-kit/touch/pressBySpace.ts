import type { PressableProps } from 'react-native';

/** On phones the platform presses what has the focus. */
export function pressBySpace(_onPress: (() => void) | undefined): Pick<PressableProps, 'onKeyDown'> {
  return {};
}
