/*
 * Maps each message status to an icon colour from the theme's tokens, next to a fixed style that
 * scales to 60%.
 */
import type { BaseTheme } from '../BaseTheme';
import { viewStyle } from '../styleOf';

export const messageStatusBaseTheme = {
  statusIconColor: ({ colors: { tokens } }: BaseTheme) => ({
    Waiting: tokens.icon.secondary,
    Delivered: tokens.icon.secondary,
    Read: tokens.icon.info,
    Sent: tokens.icon.secondary,
    Failed: tokens.icon.error,
  }),
  resize: viewStyle({ transform: [{ scale: 0.6 }] }),
};
