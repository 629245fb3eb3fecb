/*
 * Turns an icon's short name and type into a drawing, and its size into pixels. Published drawings
 * are rendered directly, with the names and style on the svg itself; everything else goes through
 * KitGlyph inside a box, which is pressable when there is something to do.
 */
import { type ColorValue, Pressable, type StyleProp, StyleSheet, type TextStyle, View } from 'react-native';
import type { iconTheme } from '../themes/components/iconTheme';
import { useTheme } from '../themes/useTheme';
import type { IconProps, IconSize } from '../types/IconProps';
import { controlNames } from '../utils/controlNames';
import { Drawing } from './Drawing';
import { isPublished } from './findDrawing';
import { iconMap } from './iconMap';
import { KitGlyph } from './KitGlyph';

/** Shows an icon by its short name, which `iconMap` translates into the name of a drawing. */
export function Icon({
  children: name,
  type = 'material-outlined',
  fontSize = 'medium',
  size = fontSize,
  color,
  style,
  containerStyle,
  onPress,
  ...names
}: IconProps) {
  const { colors, Icon: theme } = useTheme();
  const drawing = drawingOf(name, type);
  const pixels = toPixels(size, theme.sizes);

  // The type customFluent takes the route of the kit's own drawings even if a published one has
  // the same name.
  if (type !== 'customFluent' && isPublished(drawing)) {
    return (
      <Drawing
        {...names}
        name={drawing}
        size={pixels}
        color={
          Array.isArray(style) ? colorOf(style[0]) : (colorOf(style) ?? color ?? colors.tokens.icon.primary)
        }
        style={[theme.fluentIconStyle, style]}
      />
    );
  }

  const Box = onPress ? Pressable : View;
  return (
    <Box {...controlNames(names, !onPress)} onPress={onPress} style={[theme.iconStyle, containerStyle]}>
      <KitGlyph name={drawing} size={pixels} color={colorOf(style) ?? color} style={style} />
    </Box>
  );
}

/**
 * The two fluent types already carry the name of a drawing. Other types look up a key: 'near-me'
 * of type 'material' becomes 'near-me-material', while the default type uses the bare name. The
 * own-property check keeps inherited names such as 'constructor' from matching.
 */
function drawingOf(name: string, type: string): string | undefined {
  if (type === 'fluent' || type === 'customFluent') return name;
  const key = type === 'material-outlined' ? name : `${name}-${type}`;
  return Object.hasOwn(iconMap, key) ? iconMap[key] : undefined;
}

/**
 * A number is taken as pixels; a size name that the theme does not have counts as medium.
 */
function toPixels(size: IconSize, sizes: (typeof iconTheme)['sizes']): number {
  return typeof size === 'number' ? size : (sizes[size] ?? sizes.medium);
}

/**
 * In a nested or array style, the last colour wins.
 */
function colorOf(style: StyleProp<TextStyle>): ColorValue | undefined {
  return StyleSheet.flatten(style)?.color;
}
