import type { BaseTheme } from '../BaseTheme';
import { viewStyle } from '../styleOf';

export const listItemAdvancedTheme = {
  containerStyle: viewStyle({
    // Not `flex`, with which the row would have no height in a column.
    flexGrow: 1,
    flexShrink: 1,
    flexDirection: 'row',
    justifyContent: 'space-between',
    margin: 16,
  }),
  leftContainerStyle: viewStyle({ marginEnd: 16 }),
  centerContainerStyle: viewStyle({ flex: 1, justifyContent: 'center', alignItems: 'flex-start' }),
  rightContainerStyle: (hasRightComponent: boolean) =>
    viewStyle({ marginStart: 16, justifyContent: hasRightComponent ? 'flex-start' : 'center' }),
  subtitleColor: ({ colors: { tokens } }: BaseTheme) => tokens.text.secondary,
  subtitleContainerStyle: viewStyle({ flexDirection: 'row', alignItems: 'center', flexWrap: 'wrap' }),
  infoBlockContainerStyle: viewStyle({
    marginTop: 8,
    flexDirection: 'row',
    alignItems: 'center',
    flexWrap: 'wrap',
  }),
  bodyContainerStyle: viewStyle({ marginTop: 8 }),
  actionButtonContainerStyle: viewStyle({ marginTop: 12, flexDirection: 'row', flexWrap: 'wrap' }),
  actionButtonStyle: viewStyle({ marginStart: 8 }),
  chevronContainerStyle: viewStyle({
    position: 'absolute',
    top: 0,
    bottom: 0,
    left: 0,
    right: 0,
    alignItems: 'center',
    justifyContent: 'center',
  }),
};
