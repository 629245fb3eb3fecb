import { useEffect } from 'react';
import { useSelector } from 'react-redux';
import { TrackingModule } from '@/activities/drivestate/TrackingModule';
import { readForcedSignOut } from '@/core/notifications/forcedSignOut';
import { NotificationCategoriesTitle } from '@/core/notifications/notificationConstants';
import { i18n } from '@/core/startup/i18n';
import { store } from '@/core/store/store';
import type { RootState } from '@/core/store/storeTypes';
import { showAlert } from '@/core/utils/alerts';
import { tryStep } from '@/core/utils/failures';
import { messagingActions } from '@/messaging/state/messagingActions';
import { platformKind } from '@/platform/device/platformKind';
import { currentAppState, onAppStateChange } from '@/platform/lifecycle/appState';
import { canFindPositions, checkForGpsState, onGpsState } from '@/platform/location/gpsState';
import {
  cancelAllLocalNotifications,
  getDeliveredNotifications,
} from '@/platform/notifications/localNotifications';
import { stopSound } from '@/platform/sound/sound';
import { beginLogout } from '@/signin/auth0Actions';
import { isBeingSignedOut, signOutBecause } from '@/signin/signout/signOutBecause';
import { authenticationStates, signOutReasons, vehicleLinkStates } from '@/signin/state/authStates';

/** Titles of notifications whose content the driver sees in the app itself. */
const newsTitles: readonly string[] = [
  NotificationCategoriesTitle.planning,
  NotificationCategoriesTitle.messaging,
];

/**
 * What the main screen looks after while a driver works with a vehicle of the older platform: positions, location
 * switched off, another driver taking the vehicle, notifications that have been seen.
 */
export function useShiftWatch(): void {
  const linkState = useSelector(({ auth }: RootState) => auth.vehicleLinkState);
  useEffect(() => {
    if (linkState === vehicleLinkStates.linked) {
      TrackingModule.startTracking();
      void tryStep('search for a position', warnWithoutPositions);
    } else TrackingModule.stopTracking();
  }, [linkState]);

  const visiblePage = useSelector(({ mainNavigation }: RootState) => mainNavigation.visiblePage);
  // biome-ignore lint/correctness/useExhaustiveDependencies: every other page is a reason to look
  useEffect(checkLocation, [visiblePage]);

  useEffect(() => {
    if (currentAppState() !== 'background') void tryStep('notifications', clearSeenNotifications);
    void tryStep('forced sign-out', checkForcedSignOut);
    const stopAppState = onAppStateChange((state) => void handleAppState(state));
    const stopGps = onGpsState(handleGpsState);
    return () => {
      stopAppState();
      stopGps();
      // A sign-out takes this screen away before it can hear of it.
      if (!isLinked()) TrackingModule.stopTracking();
    };
  }, []);
}

const isLinked = () => store.getState().auth.vehicleLinkState === vehicleLinkStates.linked;
const isSignedOut = () => store.getState().auth.loggedInState === authenticationStates.logged_out;

async function handleAppState(state: string): Promise<void> {
  if (store.getState().messagingReducer.searchText) store.dispatch(messagingActions.updateSearchText());
  // At once: what arrives after the driver has left again is not seen.
  void tryStep('notifications', clearSeenNotifications);
  if (state !== 'active') return;
  if (isLinked()) TrackingModule.startTracking();
  await tryStep('forced sign-out', checkForcedSignOut);
  checkLocation();
}

/** A push message has told that another driver took the vehicle. */
async function checkForcedSignOut(): Promise<void> {
  const time = await readForcedSignOut();
  if (!time) return;
  store.dispatch(messagingActions.updateNotificationLoader({ showLoader: true }));
  await store.dispatch(beginLogout({ SessionId: store.getState().auth.sessionId, Date: time }));
}

async function warnWithoutPositions(): Promise<void> {
  if (await canFindPositions()) return;
  showAlert(
    i18n.t('schedule.trip.leg.permission.location.error.title', 'Location Service Disabled'),
    i18n.t(
      'permissions.noGoogleServices',
      'This device has no Google services. Without them the app cannot tell when you drive.',
    ),
  );
}

function checkLocation(): void {
  // The system's question lies over the app, and its answer brings the app back: he would be asked again.
  if (platformKind() !== 'android' || isSignedOut() || isBeingSignedOut()) return;
  void tryStep('location check', checkForGpsState);
}

/** The driver has answered whether location is switched on. Nobody works without it. */
function handleGpsState(isOn: boolean): void {
  if (isSignedOut()) return;
  if (isOn) checkLocation();
  else void store.dispatch(signOutBecause(signOutReasons.locationOff, false));
}

async function clearSeenNotifications(): Promise<void> {
  const delivered = await getDeliveredNotifications();
  const hasNews = delivered.some(({ title }) => newsTitles.includes(title));
  if (hasNews || platformKind() === 'ios') await cancelAllLocalNotifications();
  if (hasNews) stopSound();
}
