import type { PressableProps } from 'react-native';

/** Check boxes and radio buttons react to the space bar, but `Pressable` handles only Enter for them in a browser. */
export function pressBySpace(onPress: (() => void) | undefined): Pick<PressableProps, 'onKeyDown'> {
  return {
    onKeyDown: (event) => {
      if (event.nativeEvent.key !== ' ') return;
      event.preventDefault();
      onPress?.();
    },
  };
}
