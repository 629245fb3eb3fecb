/*
 * Lays out dialog buttons from the end side, wrapping when space runs out.
 */
import { viewStyle } from './styleOf';

export const dialogActionsTheme = {
  containerStyle: viewStyle({ flexDirection: 'row-reverse', flexWrap: 'wrap', padding: 8 }),
  actionStyle: viewStyle({ marginStart: 8 }),
  altActionStyle: viewStyle({ marginTop: 8 }),
};
