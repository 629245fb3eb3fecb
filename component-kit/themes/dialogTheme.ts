/*
 * Gives a dialog 90% of its parent's width and no padding.
 */
import { viewStyle } from './styleOf';

export const dialogTheme = {
  containerStyle: viewStyle({ width: '90%', padding: 0 }),
};
