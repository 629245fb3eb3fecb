import { QueryClientProvider } from '@tanstack/react-query';
import { TranslateContext } from 'component-kit/i18n/TranslateContext';
import { ThemeProvider } from 'component-kit/themes/ThemeProvider';
import { type ReactNode, Suspense, use, useEffect } from 'react';
import { StyleSheet, View } from 'react-native';
import { SafeAreaProvider } from 'react-native-safe-area-context';
import { Provider, useSelector } from 'react-redux';
import { DriverActivityLoader } from '../activities/DriverActivityLoader';
import { ConfigurationLoader } from '../core/configuration/ConfigurationLoader';
import { featureDuties } from '../core/featureDuties';
import { persistQueries } from '../core/queries/persistQueries';
import { queryClient } from '../core/queries/queryClient';
import { translationsStarted } from '../core/startup/begin';
import { useTexts } from '../core/startup/useTexts';
import type { RootState } from '../core/store/RootState';
import { store } from '../core/store/store';
import { loadFonts } from '../platform/fonts';
import { platformKind } from '../platform/platformKind';
import { keepSplash } from '../platform/splash';
import { AppStateListenerForPermissions } from './AppStateListenerForPermissions';
import { AuthenticationNavigation } from './AuthenticationNavigation';
import { connectFeatures } from './connectFeatures';
import { customLightTheme } from './customLightTheme';
import { IosPushNotificationSetup } from './IosPushNotificationSetup';
import { KeyboardHelper } from './KeyboardHelper';
import './pages';
import { startApp } from './startApp';
import { TimezoneCheckListener } from './TimezoneCheckListener';
import { tryStep } from './tryStep';

keepSplash();
connectFeatures();
void persistQueries(queryClient);

/** What every screen needs before the first one is drawn. Without its fonts the app takes the device's. */
const textsReady = Promise.all([translationsStarted, tryStep('fonts', loadFonts)]);

export function App() {
  useEffect(startApp, []);
  return (
    <ThemeProvider theme={customLightTheme}>
      <Provider store={store}>
        <QueryClientProvider client={queryClient}>
          <SafeAreaProvider>
            <RestoredState>
              <Suspense fallback={<View style={styles.loading} />}>
                <Screens />
              </Suspense>
            </RestoredState>
          </SafeAreaProvider>
        </QueryClientProvider>
      </Provider>
    </ThemeProvider>
  );
}

/** Shows nothing until the saved state is back: a signed-in driver must not see the sign-in page. */
function RestoredState({ children }: { children: ReactNode }) {
  return useSelector(({ _persist }: RootState) => _persist.rehydrated) && children;
}

function Screens() {
  use(textsReady);
  return (
    <TranslateContext value={useTexts()}>
      <AppStateListenerForPermissions />
      <AuthenticationNavigation />
      <KeyboardHelper />
      <TimezoneCheckListener />
      <DriverActivityLoader />
      <ConfigurationLoader requestPreferences={requestPreferences} />
      {platformKind() === 'ios' && <IosPushNotificationSetup />}
    </TranslateContext>
  );
}

function requestPreferences(): void {
  void tryStep('preferences', () => featureDuties.requestPreferences?.());
}

const styles = StyleSheet.create({ loading: { flex: 1, backgroundColor: '#0095B2' } });
