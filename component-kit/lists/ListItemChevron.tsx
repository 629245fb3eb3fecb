/*
 * Draws the arrow as an icon in a view that centres it vertically. The glyph is chosen at each
 * render from the layout direction, so the arrow is not mirrored by a style.
 */
import { type ColorValue, type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { Icon } from '../icons/Icon';
import { isRightToLeft } from '../layout/isRightToLeft';
import { useTheme } from '../themes/useTheme';
import type { ElementNames } from '../utils/elementNames';
import { elementNames } from '../utils/elementNames';

export interface ListItemChevronProps extends ElementNames {
  /**
   * Falls back to the theme's secondary icon colour when null or undefined.
   */
  color?: ColorValue;
  style?: StyleProp<ViewStyle>;
}

/** The arrow at the end of a row that opens something. Points in the reading direction. */
export function ListItemChevron({ color, style, ...names }: ListItemChevronProps) {
  const { tokens } = useTheme().colors;
  return (
    <View {...elementNames(names)} style={[styles.end, style]}>
      <Icon color={color ?? tokens.icon.secondary}>
        {isRightToLeft() ? 'keyboard-arrow-left' : 'chevron-right'}
      </Icon>
    </View>
  );
}

/**
 * `style` is applied later, so `ListItemAction` and `ListItemAdvanced` can set this margin to 0.
 */
const styles = StyleSheet.create({ end: { justifyContent: 'center', marginEnd: 16 } });
