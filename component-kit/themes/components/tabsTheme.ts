/*
 * Styles a tab bar whose selected tab is marked by a thicker line at the bottom and a text in the
 * same primary colour.
 */
import type { BaseTheme } from '../BaseTheme';
import { textStyle, viewStyle } from '../styleOf';

export const tabsTheme = {
  containerStyle: viewStyle({
    height: 48,
    borderWidth: 0,
    borderBottomWidth: 1,
    marginVertical: 0,
    marginHorizontal: 0,
  }),
  // The lookup has type string, and the cast only satisfies the compiler. At run time all three
  // values occur.
  placementStyle: (placement: 'left' | 'center' | 'right') =>
    viewStyle({
      justifyContent: { left: 'flex-start', center: 'center', right: 'flex-end' }[placement] as 'center',
    }),
  buttonContainerStyle: viewStyle({ flexGrow: 0, flexBasis: 'auto' }),
  buttonStyle: ({ colors: { palette } }: BaseTheme) =>
    viewStyle({ backgroundColor: palette.background.paper }),
  // The call reaches the imported helper, not this property, because object keys are not in scope
  // as names.
  textStyle: ({ colors: { palette } }: BaseTheme) => textStyle({ color: palette.text.secondary }),
  placementTextStyle: textStyle({ paddingHorizontal: 16 }),
  innerBorderStyle: { width: 0 },
  selectedButtonStyle: ({ colors: { palette } }: BaseTheme) =>
    viewStyle({
      backgroundColor: palette.background.paper,
      borderBottomWidth: 2,
      borderBottomColor: palette.primary.main,
    }),
  selectedTextStyle: ({ colors: { palette } }: BaseTheme) => textStyle({ color: palette.primary.main }),
};
