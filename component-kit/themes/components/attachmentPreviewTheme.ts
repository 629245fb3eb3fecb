import type { BaseTheme } from '../BaseTheme';
import { imageStyle, textStyle, viewStyle } from '../styleOf';

export const attachmentPreviewTheme = {
  appBarContainerStyle: viewStyle({ overflow: 'hidden', paddingBottom: 5 }),
  appBarStyle: viewStyle({ elevation: 4 }),
  titleColor: ({ colors }: BaseTheme) => textStyle({ color: colors.palette.primary.main }),
  iconAlignment: viewStyle({ flexDirection: 'row' }),
  containerStyle: viewStyle({
    justifyContent: 'center',
    height: '77%',
    paddingHorizontal: 16,
    marginTop: 16,
    marginBottom: 36,
  }),
  attachmentStyle: imageStyle({ height: '100%', resizeMode: 'contain' }),
  leftNavigationStyle: viewStyle({ position: 'absolute', start: 8 }),
  rightNavigationStyle: viewStyle({ position: 'absolute', end: 8 }),
};
