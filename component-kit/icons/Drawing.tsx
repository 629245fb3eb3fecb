import { type ColorValue, type StyleProp, StyleSheet, type TextStyle } from 'react-native';
import Svg, { Path } from 'react-native-svg';
import { isRightToLeft } from '../layout/isRightToLeft';
import type { ElementNames } from '../types/ElementNames';
import { elementNames } from '../utils/elementNames';
import fluentIcons from './fluentIcons.json';
import { kitGlyphs } from './kitGlyphs';

const published: Readonly<Record<string, { size: number; path: string }>> = fluentIcons;

export const isPublished = (name: string | undefined): boolean =>
  name !== undefined && Object.hasOwn(published, name);

/** Turned round where people read from the right. A chevron is not: its caller chooses the side. */
const pointsAlongText = /^(ArrowLeft|ArrowReply|Send)Regular$/;

interface DrawingProps extends ElementNames {
  name?: string;
  size: number;
  color?: ColorValue;
  /** A width or height in it takes the place of `size`. */
  style?: StyleProp<TextStyle>;
}

/** One icon; a name without a drawing leaves its place empty. */
export function Drawing({ name = '', size, color, style, testID, accessibilityLabel }: DrawingProps) {
  const { color: _, width = size, height = size, ...box } = StyleSheet.flatten(style) ?? {};
  const icon = isPublished(name) ? published[name] : undefined;
  const glyph = !icon && Object.hasOwn(kitGlyphs, name) ? kitGlyphs[name] : undefined;
  const isMirrored = isRightToLeft() && pointsAlongText.test(name);
  const field = icon?.size ?? 24;
  const names = elementNames({ testID, accessibilityLabel });
  return (
    <Svg
      {...names}
      accessibilityRole={names.accessibilityLabel === undefined ? undefined : 'image'}
      viewBox={`0 0 ${field} ${field}`}
      width={width as number}
      height={height as number}
      style={{ flexShrink: 0, ...(isMirrored && { transform: [{ scaleX: -1 }] }), ...box }}
    >
      {icon && <Path d={icon.path} fill={color} />}
      {glyph?.shape && <Path d={glyph.shape} fill={color} />}
      {glyph?.lines && (
        <Path
          d={glyph.lines}
          fill="none"
          stroke={color ?? 'black'}
          strokeWidth={1.5}
          strokeLinecap="round"
          strokeLinejoin="round"
        />
      )}
    </Svg>
  );
}
