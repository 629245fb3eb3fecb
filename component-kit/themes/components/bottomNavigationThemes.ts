import type { BaseTheme } from '../BaseTheme';
import { textStyle, viewStyle } from '../styleOf';

/** For the bar at the side. The longest word of a label must fit. */
const sideWidth = 96;

export const bottomNavigationTheme = {
  containerStyle: {
    bottom: ({ colors: { palette } }: BaseTheme) =>
      viewStyle({ flexDirection: 'row', height: 56, backgroundColor: palette.background.paper }),
    left: ({ colors: { palette } }: BaseTheme) =>
      viewStyle({
        flexDirection: 'column',
        width: sideWidth,
        height: '100%',
        backgroundColor: palette.background.paper,
      }),
  },
};

export const bottomNavigationActionTheme = {
  containerStyle: {
    bottom: viewStyle({ flex: 1, alignItems: 'center', justifyContent: 'center' }),
    left: viewStyle({ width: sideWidth, height: 56, alignItems: 'center', justifyContent: 'center' }),
  },
  badgeContainerStyle: viewStyle({ marginStart: 16 }),
  badgePosition: { vertical: -5, horizontal: 16 },
  iconColor: ({ colors: { palette } }: BaseTheme, selected: boolean) =>
    selected ? palette.primary.main : palette.text.secondary,
  labelStyle: ({ colors: { palette } }: BaseTheme, selected: boolean) =>
    textStyle({ display: selected ? undefined : 'none', color: palette.primary.main }),
};
