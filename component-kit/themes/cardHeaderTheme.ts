/*
 * Styles for the header row of a card and its wrapping subtitle line.
 */
import type { BaseTheme } from './BaseTheme';
import { viewStyle } from './styleOf';

export const cardHeaderTheme = {
  containerStyle: viewStyle({ padding: 16, flexDirection: 'row' }),
  subtitleContainerStyle: viewStyle({ flexDirection: 'row', alignItems: 'center', flexWrap: 'wrap' }),
  // A plain colour, not a style object.
  subtitleColor: ({ colors: { tokens } }: BaseTheme) => tokens.text.secondary,
  statusChipStyle: viewStyle({ marginStart: 8 }),
  iconStyle: viewStyle({ marginEnd: 16 }),
};
