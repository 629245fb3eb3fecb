import { useTheme } from 'component-kit/themes/useTheme';
import { type ReactNode, useEffect, useEffectEvent } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import Svg, { Defs, LinearGradient, Rect, Stop } from 'react-native-svg';
import { useDispatch, useSelector } from 'react-redux';
import { PageIds } from '@/core/pages/PageIds';
import type { AppDispatch, RootState } from '@/core/store/storeTypes';
import { onKeyboardShown } from '@/platform/input/keyboard';
import { FramePage } from './FramePage';
import { showLanguages } from './LanguageButton';
import { LanguageSelectionCard } from './LanguageSelectionCard';
import { LoginFooter } from './LoginFooter';
import { LogoTitle } from './LogoTitle';

export interface LoginTemplateProps {
  /** Chooses the footer: a number of `PageIds`; `ForceLogout` when none is given. */
  pageId?: number;
  /** The content of the page. The frame adds the margins. */
  children: ReactNode;
}

/**
 * The frame of the pages on the way into the app and out of it: logo, title, content and footer. On a tablet the
 * content lies on a sheet in the middle.
 */
export function LoginTemplate({ pageId = PageIds.ForceLogout, children }: LoginTemplateProps) {
  const theme = useTheme();
  const isTablet = useSelector(({ device }: RootState) => device.deviceType === 'tablet');
  const isCardOpen = useSelector(({ language }: RootState) => language.showLanguageSelectionCard);
  const dispatch = useDispatch<AppDispatch>();

  const makeRoom = useEffectEvent(() => {
    if (isCardOpen) dispatch(showLanguages(false));
  });
  useEffect(() => onKeyboardShown(() => makeRoom()), []);

  const margin = isTablet ? 24 : 16;
  const card = pageId === PageIds.Login && isCardOpen && <LanguageSelectionCard />;
  return (
    <FramePage>
      <View style={[styles.page, { backgroundColor: theme.colors.palette.background.paper }]}>
        {isTablet && <TabletBackground />}
        <ScrollView
          keyboardShouldPersistTaps="handled"
          contentContainerStyle={[styles.scrolled, isTablet && styles.middle]}
        >
          <View style={isTablet ? styles.sheetColumn : styles.scrolled}>
            <View style={isTablet && theme.Paper.containerStyle(theme)}>
              <View style={{ margin }}>
                <LogoTitle />
              </View>
              <View style={[styles.content, { marginHorizontal: margin }]}>{children}</View>
            </View>
            {!isTablet && <View style={styles.rest} />}
            <LoginFooter pageId={pageId} />
            {isTablet && card}
          </View>
        </ScrollView>
        {!isTablet && card}
      </View>
    </FramePage>
  );
}

/** The band across the upper third of the page, behind the sheet. */
function TabletBackground() {
  const { dark, main } = useTheme().colors.palette.primary;
  return (
    <View style={styles.band}>
      <Svg width="100%" height="100%">
        <Defs>
          <LinearGradient id="signInBand" x1="0" y1="0" x2="0" y2="1">
            <Stop offset="0" stopColor={dark} />
            <Stop offset="1" stopColor={main} />
          </LinearGradient>
        </Defs>
        <Rect width="100%" height="100%" fill="url(#signInBand)" />
      </Svg>
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1 },
  scrolled: { flexGrow: 1 },
  content: { marginBottom: 24 },
  // Keeps the footer at the bottom of the page as long as the content leaves room.
  rest: { flexGrow: 1 },
  middle: { alignItems: 'center', justifyContent: 'center', paddingVertical: 24 },
  sheetColumn: { width: 534, maxWidth: '100%' },
  band: { position: 'absolute', top: 0, start: 0, end: 0, height: '33.3%' },
});
