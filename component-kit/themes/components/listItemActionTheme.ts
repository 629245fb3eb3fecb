import { viewStyle } from '../styleOf';

export const listItemActionTheme = {
  containerStyle: viewStyle({
    flexDirection: 'row',
    width: '100%',
    paddingVertical: 16,
    paddingHorizontal: 16,
    justifyContent: 'space-between',
  }),
  leftContainer: viewStyle({ width: '60%', flexDirection: 'row', alignItems: 'center' }),
  rightContainer: viewStyle({
    width: '15%',
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'flex-end',
  }),
  iconContainer: viewStyle({ marginEnd: 16 }),
  metaDataContainer: viewStyle({ marginEnd: 16 }),
};
