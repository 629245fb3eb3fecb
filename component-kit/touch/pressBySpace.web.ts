import type { PressableProps } from 'react-native';

/** Check boxes and radio buttons take the space bar; the pressable of the browser knows Enter alone for them. */
export function pressBySpace(onPress: (() => void) | undefined): Pick<PressableProps, 'onKeyDown'> {
  return {
    onKeyDown: (event) => {
      if (event.nativeEvent.key !== ' ') return;
      event.preventDefault();
      onPress?.();
    },
  };
}
