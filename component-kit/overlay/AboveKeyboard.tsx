import { type ReactNode, useEffect, useState } from 'react';
import { Keyboard, type KeyboardEvent, Platform, type StyleProp, View, type ViewStyle } from 'react-native';

interface AboveKeyboardProps {
  style?: StyleProp<ViewStyle>;
  enabled?: boolean;
  /** The free space at the lower edge of the content, which the keyboard may cover. */
  spare?: number;
  children: ReactNode;
}

const [shown, hidden] =
  Platform.OS === 'ios'
    ? (['keyboardWillShow', 'keyboardWillHide'] as const)
    : (['keyboardDidShow', 'keyboardDidHide'] as const);

/**
 * Keeps its content above the keyboard. React Native's own `KeyboardAvoidingView` does not notice a keyboard that was
 * open before, but a notice or a page can open while the driver types.
 */
export function AboveKeyboard({ style, enabled = true, spare = 0, children }: AboveKeyboardProps) {
  const [keyboardTop, setKeyboardTop] = useState(() => Keyboard.metrics()?.screenY);
  const [bottom, setBottom] = useState(0);
  useEffect(() => {
    const follow = (event: KeyboardEvent, top?: number) => {
      Keyboard.scheduleLayoutAnimation(event);
      setKeyboardTop(top);
    };
    const subscriptions = [
      Keyboard.addListener(shown, (event) => follow(event, event.endCoordinates.screenY)),
      Keyboard.addListener(hidden, (event) => follow(event)),
    ];
    return () => {
      for (const subscription of subscriptions) subscription.remove();
    };
  }, []);
  // With a certain accessibility setting, an iPhone reports 0 for a keyboard that fades out.
  const covered = enabled && keyboardTop ? Math.max(bottom - spare - keyboardTop, 0) : 0;
  return (
    <View
      onLayout={({ nativeEvent: { layout } }) => setBottom(layout.y + layout.height)}
      style={[style, { paddingBottom: covered }]}
    >
      {children}
    </View>
  );
}
