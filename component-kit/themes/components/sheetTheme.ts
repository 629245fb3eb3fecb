/*
 * Styles a panel that slides in from the start or the end of the screen, with a handle to press.
 * The caller owns the offset and opacity, as numbers or as animated values, and the container
 * clips what lies outside it.
 */
import type { Animated } from 'react-native';
import type { BaseTheme } from '../BaseTheme';
import { viewStyle } from '../styleOf';

export const sheetTheme = {
  containerStyle: viewStyle({ overflow: 'hidden', flex: 1 }),
  // When offset or opacity is an Animated.Value, the result has to go to an Animated component,
  // since a plain View can't follow it. The opacity argument is ignored for 'start'. The const
  // assertions keep the literal types that a style needs, because otherwise TypeScript widens them
  // to string.
  sheetContainerStyle: (
    placement: 'start' | 'end',
    offset: Animated.Value | number,
    opacity: Animated.Value | number,
  ) => ({
    height: '100%' as const,
    position: 'absolute' as const,
    top: 0,
    flexDirection: 'row' as const,
    transform: [{ translateX: offset }],
    // All values above 1 are fully opaque.
    opacity: placement === 'end' ? opacity : 100,
  }),
  contentContainerStyle: ({ colors: { palette } }: BaseTheme, width: number) =>
    viewStyle({ width, height: '100%', backgroundColor: palette.background.paper, elevation: 7 }),
  handleContainerStyle: viewStyle({
    shadowColor: '#000000',
    elevation: 4,
    shadowOffset: { width: 0, height: 2 },
    shadowOpacity: 0.4,
    shadowRadius: 6,
    marginTop: 16,
    height: 40,
    marginLeft: 16,
    marginRight: 16,
    borderRadius: 4,
  }),
  handlePressableStyle: ({ colors: { palette } }: BaseTheme) =>
    viewStyle({
      backgroundColor: palette.background.paper,
      flexDirection: 'row',
      alignItems: 'center',
      height: '100%',
      width: '100%',
      borderRadius: 4,
    }),
  iconStyle: viewStyle({ margin: 8 }),
  handleLabelStyle: ({ colors: { tokens } }: BaseTheme) => ({
    color: tokens.primaryAction.default,
    marginEnd: 16,
  }),
};
