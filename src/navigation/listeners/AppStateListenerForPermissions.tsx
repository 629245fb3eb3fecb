import { AppStateListener } from 'component-kit/layout/AppStateListener';
import { driveStateActions } from '@/activities/state/driveStateActions';
import { messagingInstance } from '@/chat/service/messagingInstance';
import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import { PageNames } from '@/core/pages/PageNames';
import { driverPlatform } from '@/core/store/driverPlatform';
import { store } from '@/core/store/store';
import { tryStep } from '@/core/utils/failures';
import { cancelAllLocalNotifications } from '@/platform/notifications/localNotifications';
import { getStackScreenId } from '../screenchoice/screenRules';

const screensBeforeWork: unknown[] = [
  PageNames.PrivacyPolicy,
  PageNames.Authentication,
  PageNames.AppPermissions,
];

/** Reacts when the driver leaves the app or comes back to it. Shows nothing. */
export function AppStateListenerForPermissions() {
  const onAppStateChanged = (newState: string) => {
    const state = store.getState();
    const { auth, questionPath, setting } = state;
    const platform = driverPlatform(state);
    const screen = getStackScreenId(
      auth.vehicleLinkState,
      questionPath.loadingState,
      questionPath.loadISManually,
      setting.permissionDenied,
      setting.permissionLocationAlways,
    );
    const message = 'AppStateListenerForPermissions | appCurrentState changed to: ';
    logger.info(LogFeatures.GENERAL, message, newState, screen);
    if (platform === 'fleet') messagingInstance.reconnect(newState);
    if (newState !== 'active') return;
    void tryStep('old notifications', cancelAllLocalNotifications);
    const isSignedIn = auth.isPrivacyPolicy && !screensBeforeWork.includes(setting.stackScreenPage);
    if (platform === 'older' && isSignedIn) {
      void tryStep('positions', () => store.dispatch(driveStateActions.loadLocations()));
    }
  };

  return <AppStateListener onAppStateChanged={onAppStateChanged} />;
}
