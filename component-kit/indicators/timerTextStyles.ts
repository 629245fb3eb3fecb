import { Fonts } from '../themes/Fonts';
import { textStyle, viewStyle } from '../themes/styleOf';

/** How a progress circle writes what it shows. */
export const timerTextStyles = {
  holder: viewStyle({ alignItems: 'center', justifyContent: 'center' }),
  content: {
    time: {
      timePassed: textStyle({ fontFamily: Fonts.noto_bold, fontSize: 18 }),
      separator: viewStyle({ height: 1.5, width: '52%' }),
      timeTotal: textStyle({ fontFamily: Fonts.noto_regular, fontSize: 18 }),
    },
    title: textStyle({ textAlign: 'center', marginTop: 7, fontFamily: Fonts.noto_semiBold, fontSize: 16 }),
  },
};
