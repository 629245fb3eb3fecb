import type { BaseTheme } from '../BaseTheme';
import { viewStyle } from '../styleOf';

export const listItemTheme = {
  containerStyle: ({ colors: { palette } }: BaseTheme) =>
    viewStyle({ backgroundColor: palette.background.paper, padding: 0 }),
  containerStyleSelected: ({ colors: { palette } }: BaseTheme) =>
    viewStyle({ backgroundColor: palette.primary.selected, padding: 0 }),
  disabled: viewStyle({ opacity: 0.5 }),
  mainContainerStyle: viewStyle({
    flex: 1,
    flexDirection: 'row',
    justifyContent: 'space-between',
    padding: 16,
  }),
  leftContainerStyle: viewStyle({ justifyContent: 'center', marginEnd: 16 }),
  centerContainerStyle: viewStyle({ flex: 1, justifyContent: 'center', alignItems: 'flex-start' }),
  rightContainerStyle: viewStyle({ justifyContent: 'center', marginStart: 16 }),
  subtitleContainerStyle: viewStyle({ marginTop: 4 }),
  subtitleColor: ({ colors: { palette } }: BaseTheme) => palette.text.secondary,
};

export const listItemCheckBoxTheme = {
  uncheckedColor: ({ colors: { tokens } }: BaseTheme) => tokens.icon.secondary,
  checkedColor: ({ colors: { tokens } }: BaseTheme) => tokens.interactive.active.default,
};

export const listItemInputTheme = {
  containerStyle: viewStyle({ height: 24, top: 9 }),
  inputContainerStyle: viewStyle({ borderBottomWidth: 1, paddingHorizontal: 4 }),
};

export const listItemButtonGroupTheme = {};

export const listItemChevronTheme = {};

export const listItemContentTheme = {};

export const listItemSubtitleTheme = {};

export const listItemTitleTheme = {};
