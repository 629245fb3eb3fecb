/*
 * Draws an icon through react-native-svg. The name is resolved to path data and a square field,
 * which becomes the view box, so the paths scale to whatever width and height are asked for.
 */
import { StyleSheet } from 'react-native';
import Svg, { Path } from 'react-native-svg';
import { elementNames } from '../utils/elementNames';
import type { DrawingProps } from './DrawingProps';
import { findDrawing } from './findDrawing';

/** One icon. */
export function Drawing({ name, size, color, style, testID, accessibilityLabel }: DrawingProps) {
  // An unknown name has neither shape nor lines, which leaves an empty icon that still takes up
  // its space.
  const { field, shape, lines, isMirrored } = findDrawing(name);
  // Takes the colour out of the style, because the paths use the color property instead.
  const { color: _, width = size, height = size, ...box } = StyleSheet.flatten(style) ?? {};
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
      {shape && <Path d={shape} fill={color} />}
      {lines && (
        <Path
          d={lines}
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
