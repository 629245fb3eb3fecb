import { Fonts } from '../Fonts';
import { textStyle, viewStyle } from '../styleOf';

export const iconTheme = {
  /** Around a drawing of our own. */
  iconStyle: viewStyle({ padding: 2 }),
  /** Around a drawing of the published set. */
  fluentIconStyle: viewStyle({ margin: 2 }),
  customFont: textStyle({ fontFamily: Fonts.icon }),
  sizes: { small: 16, medium: 22, large: 24 },
};
