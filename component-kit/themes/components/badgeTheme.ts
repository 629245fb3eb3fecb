import type { BaseTheme } from '../BaseTheme';
import { viewStyle } from '../styleOf';

export const badgeTheme = {
  containerStyle: viewStyle({}),
  badgeStyle: ({ colors }: BaseTheme) => ({
    notification: viewStyle({ backgroundColor: colors.tokens.surface.nudge.notification }),
    information: viewStyle({ backgroundColor: colors.tokens.surface.nudge.information }),
  }),
};
