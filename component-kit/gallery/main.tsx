/*
 * Starts the gallery page in the browser. The language read from the page address sets the
 * document's language, reading direction and date locale, then the fonts are loaded, and only then
 * is the gallery rendered inside the providers for texts, safe area and overlays.
 */
import { NotoSans_400Regular } from '@expo-google-fonts/noto-sans/400Regular';
import { NotoSans_400Regular_Italic } from '@expo-google-fonts/noto-sans/400Regular_Italic';
import { NotoSans_500Medium } from '@expo-google-fonts/noto-sans/500Medium';
import { NotoSans_600SemiBold } from '@expo-google-fonts/noto-sans/600SemiBold';
import { NotoSans_700Bold } from '@expo-google-fonts/noto-sans/700Bold';
import { createRoot } from 'react-dom/client';
import { SafeAreaProvider } from 'react-native-safe-area-context';
import type { Translate } from '../i18n/TranslateContext';
import { TranslateContext } from '../i18n/TranslateContext';
import { kitTexts } from '../locales/kitTexts';
import { OverlayHost } from '../overlay/OverlayHost';
import { Fonts } from '../themes/Fonts';
import { setDateLocale } from '../utils/dateLocale';
import { Gallery } from './Gallery';
import { language } from './samples';

const fonts: Record<string, unknown> = {
  [Fonts.noto_regular]: NotoSans_400Regular,
  [Fonts.noto_italic]: NotoSans_400Regular_Italic,
  [Fonts.noto_medium]: NotoSans_500Medium,
  [Fonts.noto_semiBold]: NotoSans_600SemiBold,
  [Fonts.noto_bold]: NotoSans_700Bold,
};

document.documentElement.lang = language;
// Arabic is the one right-to-left language of the three; this is set before the first render, so
// no icon is drawn for the wrong direction.
document.documentElement.dir = language === 'ar' ? 'rtl' : 'ltr';
setDateLocale(language);

/**
 * A key without a text in the chosen language falls back to the default text of the caller.
 */
const translate: Translate = (key, defaultText) => kitTexts[language]?.[key] ?? defaultText;

// Holds back the render until each font is ready; a single failed load rejects the whole wait, and
// nothing is rendered.
await Promise.all(
  Object.entries(fonts).map(async ([name, file]) =>
    document.fonts.add(await new FontFace(name, `url(${file})`).load()),
  ),
);

createRoot(document.getElementById('root')!).render(
  <TranslateContext value={translate}>
    <SafeAreaProvider>
      <OverlayHost>
        <Gallery />
      </OverlayHost>
    </SafeAreaProvider>
  </TranslateContext>,
);
