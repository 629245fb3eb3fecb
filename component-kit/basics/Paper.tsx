import { View } from 'react-native';
import { useTheme } from '../themes/useTheme';
import type { PaperProps } from '../types/PaperProps';
import { elementNames } from '../utils/elementNames';

export function Paper({ style, containerStyle, onLayout, children, ...names }: PaperProps) {
  const theme = useTheme();
  return (
    <View
      {...elementNames(names)}
      onLayout={onLayout}
      style={[theme.Paper.containerStyle(theme), style, containerStyle]}
    >
      {children}
    </View>
  );
}
