import { Paper } from 'component-kit/basics/Paper';
import { useTheme } from 'component-kit/themes/useTheme';
import { type ReactNode, useEffect, useEffectEvent } from 'react';
import { KeyboardAvoidingView, ScrollView, StyleSheet, View } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import { PageIds } from '../../../navigation/PageIds';
import { onKeyboardShown } from '../../../platform/keyboard';
import { platformKind } from '../../../platform/platformKind';
import type { AppDispatch } from '../../store/AppStore';
import type { RootState } from '../../store/RootState';
import { FramePage } from './FramePage';
import { LanguageSelectionCard } from './LanguageSelectionCard';
import { LoginFooter } from './LoginFooter';
import { LogoTitle } from './LogoTitle';
import { showLanguages } from './languageSelection';
import { TabletBackground } from './TabletBackground';

export interface LoginTemplateProps {
  /** Chooses the footer: a number of `PageIds`; `ForceLogout` when none is given. */
  pageId?: number;
  /** Gets its margins from the frame. */
  children: ReactNode;
}

/** The frame of the pages on the road into the app and out of it: logo, title, content and footer. */
export function LoginTemplate({ pageId = PageIds.ForceLogout, children }: LoginTemplateProps) {
  const isTablet = useSelector(({ device }: RootState) => device.deviceType === 'tablet');
  const isCardOpen = useSelector(({ language }: RootState) => language.showLanguageSelectionCard);
  const dispatch = useDispatch<AppDispatch>();

  const makeRoom = useEffectEvent(() => {
    if (isCardOpen) dispatch(showLanguages(false));
  });
  useEffect(() => onKeyboardShown(() => makeRoom()), []);

  const Frame = isTablet ? TabletFrame : PhoneFrame;
  return (
    <FramePage>
      <Frame
        footer={<LoginFooter pageId={pageId} />}
        card={pageId === PageIds.Login && isCardOpen && <LanguageSelectionCard />}
      >
        {children}
      </Frame>
    </FramePage>
  );
}

interface FrameProps {
  footer: ReactNode;
  card: ReactNode;
  children: ReactNode;
}

function PhoneFrame({ footer, card, children }: FrameProps) {
  const { paper } = useTheme().colors.palette.background;
  return (
    <View style={[styles.page, { backgroundColor: paper }]}>
      <ScrollView keyboardShouldPersistTaps="handled" contentContainerStyle={styles.column}>
        <View style={styles.phoneTitle}>
          <LogoTitle />
        </View>
        <View style={styles.phoneContent}>{children}</View>
        <View style={styles.rest} />
        {footer}
      </ScrollView>
      {card}
    </View>
  );
}

function TabletFrame({ footer, card, children }: FrameProps) {
  const { paper } = useTheme().colors.palette.background;
  return (
    <View style={[styles.page, { backgroundColor: paper }]}>
      <TabletBackground />
      <KeyboardAvoidingView behavior={platformKind() === 'ios' ? 'padding' : undefined} style={styles.page}>
        <ScrollView keyboardShouldPersistTaps="handled" contentContainerStyle={styles.middle}>
          <View style={styles.sheetColumn}>
            <Paper>
              <View style={styles.tabletTitle}>
                <LogoTitle />
              </View>
              <View style={styles.tabletContent}>{children}</View>
            </Paper>
            {footer}
            {card}
          </View>
        </ScrollView>
      </KeyboardAvoidingView>
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1 },
  column: { flexGrow: 1 },
  phoneTitle: { margin: 16 },
  tabletTitle: { margin: 24 },
  phoneContent: { marginHorizontal: 16, marginBottom: 24 },
  tabletContent: { marginHorizontal: 24, marginBottom: 24 },
  // Keeps the footer at the bottom of the page as long as the content leaves room.
  rest: { flexGrow: 1 },
  middle: { flexGrow: 1, alignItems: 'center', justifyContent: 'center', paddingVertical: 24 },
  sheetColumn: { width: 534, maxWidth: '100%' },
});
