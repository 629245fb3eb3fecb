import type { ReactNode } from 'react';
import { Pressable, type StyleProp, type ViewStyle } from 'react-native';

interface PressableCardProps {
  onPress?: () => void;
  containerStyle?: StyleProp<ViewStyle>;
  testID?: string;
  children?: ReactNode;
}

/** Takes a tap on its content without changing its look. */
export function PressableCard({ onPress, containerStyle, testID, children }: PressableCardProps) {
  return (
    <Pressable testID={testID} style={containerStyle} onPress={() => onPress?.()}>
      {children}
    </Pressable>
  );
}
