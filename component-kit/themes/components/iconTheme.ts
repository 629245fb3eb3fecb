import { Fonts } from '../Fonts';
import { textStyle, viewStyle } from '../styleOf';

export const iconTheme = {
  /** For our own drawings. */
  iconStyle: viewStyle({ padding: 2 }),
  /** For drawings of the published set. */
  fluentIconStyle: viewStyle({ margin: 2 }),
  customFont: textStyle({ fontFamily: Fonts.icon }),
  sizes: { small: 16, medium: 22, large: 24 },
};
