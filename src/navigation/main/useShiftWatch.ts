import { useEffect } from 'react';
import { useSelector } from 'react-redux';
import { TrackingModule } from '@/activities/drivestate/TrackingModule';
import { readForcedSignOut } from '@/core/notifications/forcedSignOut';
import { NotificationCategoriesTitle } from '@/core/notifications/notificationConstants';
import { readLocationAlways } from '@/core/permissions/isLocationEnabled';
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

/** Titles of notifications whose content the app shows as well. */
const newsTitles: readonly string[] = [
  NotificationCategoriesTitle.planning,
  NotificationCategoriesTitle.messaging,
];

/**
 * Watches over the shift of a driver of the older platform: tracks positions, signs him out when location is switched
 * off or another driver has taken the vehicle, and clears notifications that he has seen.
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
  // biome-ignore lint/correctness/useExhaustiveDependencies: the location is checked after every change of the page
  useEffect(checkLocation, [visiblePage]);

  useEffect(() => {
    if (currentAppState() !== 'background') void tryStep('notifications', clearSeenNotifications);
    void tryStep('forced sign-out', checkForcedSignOut);
    const stopAppState = onAppStateChange((state) => void handleAppState(state));
    const stopGps = onGpsState(handleGpsState);
    return () => {
      stopAppState();
      stopGps();
      // A sign-out closes this screen before the effect above can run.
      if (!isLinked()) TrackingModule.stopTracking();
    };
  }, []);
}

const isLinked = () => store.getState().auth.vehicleLinkState === vehicleLinkStates.linked;
const isSignedOut = () => store.getState().auth.loggedInState === authenticationStates.logged_out;

async function handleAppState(state: string): Promise<void> {
  if (store.getState().messagingReducer.searchText) store.dispatch(messagingActions.updateSearchText());
  // Started at once: the driver may leave again, and does not see notifications that arrive after that.
  void tryStep('notifications', clearSeenNotifications);
  if (state !== 'active') return;
  if (isLinked()) TrackingModule.startTracking();
  await tryStep('forced sign-out', checkForcedSignOut);
  checkLocation();
}

/** Signs the driver out if a push has told that another driver has taken the vehicle. */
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

/** A driver who has switched the location off, or taken it from the app, would not see that his drives are missing. */
function checkLocation(): void {
  // Not during a sign-out: the answer to the system's question brings the app to the front again, and would lead to the
  // next question.
  if (isSignedOut() || isBeingSignedOut()) return;
  void tryStep('location check', platformKind() === 'ios' ? readLocationAlways : checkForGpsState);
}

/** Takes the driver's answer to the question for the location. Without location he cannot work. */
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
