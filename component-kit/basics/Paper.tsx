/*
 * Wraps its children in a view with the theme's paper style. Later styles win: `containerStyle`
 * overrides `style`, and both override the theme.
 */
import type { ReactNode } from 'react';
import { type LayoutChangeEvent, type StyleProp, View, type ViewStyle } from 'react-native';
import { useTheme } from '../themes/useTheme';
import type { ElementNames } from '../utils/elementNames';
import { elementNames } from '../utils/elementNames';

interface PaperProps extends ElementNames {
  style?: StyleProp<ViewStyle>;
  containerStyle?: StyleProp<ViewStyle>;
  /**
   * Handed to the outer view unchanged, so it reports the size of the whole surface, not of the
   * children.
   */
  onLayout?: (event: LayoutChangeEvent) => void;
  children?: ReactNode;
}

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
