import { NotoSans_400Regular } from '@expo-google-fonts/noto-sans/400Regular';
import { NotoSans_400Regular_Italic } from '@expo-google-fonts/noto-sans/400Regular_Italic';
import { NotoSans_500Medium } from '@expo-google-fonts/noto-sans/500Medium';
import { NotoSans_600SemiBold } from '@expo-google-fonts/noto-sans/600SemiBold';
import { NotoSans_700Bold } from '@expo-google-fonts/noto-sans/700Bold';
import { NotoSans_700Bold_Italic } from '@expo-google-fonts/noto-sans/700Bold_Italic';

/** The app's fonts, under the names that its texts use. */
export const fontFiles = {
  'NotoSans-Regular': NotoSans_400Regular,
  'NotoSans-Italic': NotoSans_400Regular_Italic,
  'NotoSans-Medium': NotoSans_500Medium,
  'NotoSans-SemiBold': NotoSans_600SemiBold,
  'NotoSans-Bold': NotoSans_700Bold,
  'NotoSans-BoldItalic': NotoSans_700Bold_Italic,
};
