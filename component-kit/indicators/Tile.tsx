/*
 * Wraps its children in a view whose background is the default surface colour of the current
 * theme.
 */
import type { ReactNode } from 'react';
import { type StyleProp, View, type ViewStyle } from 'react-native';
import { useTheme } from '../themes/useTheme';
import type { ElementNames } from '../utils/elementNames';
import { elementNames } from '../utils/elementNames';

export interface TileProps extends ElementNames {
  style?: StyleProp<ViewStyle>;
  children?: ReactNode;
}

/** A plain surface in the colour of the theme. */
export function Tile({ style, children, ...names }: TileProps) {
  // Read from the theme on each render, and placed before the caller's `style`, which can
  // therefore replace it.
  const { colors } = useTheme();
  return (
    <View {...elementNames(names)} style={[{ backgroundColor: colors.tokens.surface.default }, style]}>
      {children}
    </View>
  );
}
