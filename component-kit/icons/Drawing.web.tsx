/*
 * Draws the same icons as the native version, but as a browser svg element made through
 * react-native-web, so that React Native styles still work on it. The drawing is looked up by
 * name, the size and colour are settled, and the reading direction is passed along with the style.
 */
import type { ReactElement } from 'react';
// @ts-expect-error: exists only in react-native-web.
import { StyleSheet, unstable_createElement } from 'react-native';
import { isRightToLeft } from '../layout/isRightToLeft';
import { elementNames } from '../utils/elementNames';
import type { DrawingProps } from './DrawingProps';
import { findDrawing } from './findDrawing';

const createElement = unstable_createElement as (
  tag: 'svg',
  props: object,
  options: { writingDirection: 'ltr' | 'rtl' },
) => ReactElement;

/**
 * Draws an icon with the browser's own SVG: pages have hundreds of them, and the drawing library has no margins that
 * follow the reading direction.
 */
export function Drawing({ name, size, color, style, testID, accessibilityLabel }: DrawingProps) {
  const { field, shape, lines, isMirrored } = findDrawing(name);
  // The size counts only for a side that the style leaves open: size 22 with a style width of 40
  // gives 40 by 22.
  const { color: _, width = size, height = size, ...box } = StyleSheet.flatten(style) ?? {};
  const names = elementNames({ testID, accessibilityLabel });
  const ink = color as string | undefined;
  // The writing direction in the last argument decides which side marginStart and marginEnd mean;
  // in right-to-left pages marginEnd becomes the left margin.
  return createElement(
    'svg',
    {
      ...names,
      role: names.accessibilityLabel === undefined ? undefined : 'img',
      viewBox: `0 0 ${field} ${field}`,
      width,
      height,
      style: [styles.icon, isMirrored && styles.mirrored, box],
      children: shape ? (
        <path d={shape} fill={ink} />
      ) : (
        lines && (
          <path
            d={lines}
            fill="none"
            stroke={ink ?? 'black'}
            strokeWidth={1.5}
            strokeLinecap="round"
            strokeLinejoin="round"
          />
        )
      ),
    },
    { writingDirection: isRightToLeft() ? 'rtl' : 'ltr' },
  );
}

const styles = StyleSheet.create({
  icon: { flexShrink: 0 },
  mirrored: { transform: [{ scaleX: -1 }] },
});
