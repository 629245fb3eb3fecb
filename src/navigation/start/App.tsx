import { QueryClientProvider } from '@tanstack/react-query';
import { ThemeProvider } from 'component-kit/themes/ThemeProvider';
import { useEffect } from 'react';
import { SafeAreaProvider } from 'react-native-safe-area-context';
import { Provider, useSelector } from 'react-redux';
import { deviceTypes } from '@/core/constants/appConstants';
import { deviceActions } from '@/core/device/state/deviceActions';
import { logger } from '@/core/logging/logger';
import { queryClient } from '@/core/queries/queryClient';
import { startMetrics } from '@/core/screens/startMetrics';
import { onceRestored, store } from '@/core/store/store';
import type { RootState } from '@/core/store/storeTypes';
import { deviceInfo } from '@/platform/device/deviceInfo';
import { updatePrivacyPolicy } from '@/signin/state/authActions';
import { AuthenticationNavigation } from '../screenchoice/AuthenticationNavigation';
import { afterNextFrame } from './afterNextFrame';
import { customLightTheme } from './customLightTheme';
import '../pages';
import { useModule } from '@/core/screens/CodeOnDemand';
import { workOnDemand } from './workOnDemand';

logger.init();
// The state may already be restored: a position can have woken the process long before there is a screen.
onceRestored(() => {
  // The driver has accepted the policy before the app gets here. Set now, so that its page does not appear until the
  // stored consent is read.
  store.dispatch(updatePrivacyPolicy(true));
  // Set before the first page is drawn, since that has another layout on a tablet.
  store.dispatch(deviceActions.setDeviceType(deviceInfo.isTablet ? deviceTypes.tablet : deviceTypes.phone));
});

export function App() {
  return (
    <ThemeProvider theme={customLightTheme}>
      <Provider store={store}>
        <QueryClientProvider client={queryClient}>
          <SafeAreaProvider initialMetrics={startMetrics}>
            <RestoredApp />
          </SafeAreaProvider>
        </QueryClientProvider>
      </Provider>
    </ThemeProvider>
  );
}

/** Shows nothing until the saved state is back: a signed-in driver must not see the sign-in page. */
function RestoredApp() {
  const isRestored = useSelector(({ _persist }: RootState) => _persist.rehydrated);
  const BesideScreens = useModule(workOnDemand)?.BesideScreens;
  useEffect(() => {
    if (isRestored) afterNextFrame(() => void workOnDemand.load());
  }, [isRestored]);
  if (!isRestored) return null;
  return <AuthenticationNavigation>{BesideScreens && <BesideScreens />}</AuthenticationNavigation>;
}
