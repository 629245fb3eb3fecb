import type { DashboardCard } from '@/core/configuration/state/ConfigState';
import { configActions } from '@/core/configuration/state/configActions';
import type { ServiceTimesCard } from '@/core/configuration/state/serviceTimesTabEnums';
import { onLanguageSelected } from '@/core/startup/onLanguageSelected';
import { store } from '@/core/store/store';
import { dashboardConstants } from '@/servicetimes/state/dashboardConstants';
import serviceTimesActions from '@/servicetimes/state/serviceTimesActions';
import { isQuillonOnlyDriver } from '@/signin/driverAccess';
import { logout } from '@/signin/signout/logout';
import type { AuthAction } from '@/signin/state/authActions';
import { auth0ActionTypes, updateIsDriverIdNull } from '@/signin/state/authActions';
import { requestDriverStatus } from '@/vehiclelink/requestDriverStatus';
import { isLanguageCode, languageObject } from '../languageObject';
import type { DriverPreferences } from './DriverPreferences';

type Card = keyof typeof ServiceTimesCard;
type ServiceTimesDashboard = DriverPreferences['driverPreferences']['serviceTimesDashboard'];

/**
 * Applies the backend's preferences to the app, except for choices that are still on their way to the backend. A driver
 * who is signing in goes on with the vehicle.
 */
export function takePreferences(
  answer: DriverPreferences,
  driverPreferences = answer.driverPreferences,
): void {
  const { driverId } = answer;
  if (!driverId) {
    signInWithoutDriverId();
    return;
  }
  const { serviceTimesData } = store.getState();
  const isSameDriver = serviceTimesData.preferenceRequestContent.driverId === driverId;
  const { profile, showServiceTimes, serviceTimesDashboard } = driverPreferences;
  store.dispatch(
    configActions.setServiceTimesAvailability(
      showServiceTimes.showService ? 'AvailableWithPopup' : 'NotAvailable',
    ),
  );
  store.dispatch(serviceTimesActions.setPreferenceRequestContent({ ...answer, driverPreferences }));
  applyLanguage(profile?.driverLanguage);
  showCards(serviceTimesDashboard, isSameDriver ? serviceTimesData.dashboardScreenContent : []);
  store.dispatch({ type: auth0ActionTypes.setDriverId, payload: driverId } satisfies AuthAction);
  if (store.getState().auth.showAuthenticationLoader) void requestDriverStatus(String(driverId));
}

function signInWithoutDriverId(): void {
  store.dispatch(updateIsDriverIdNull(true));
  if (isQuillonOnlyDriver(store.getState().auth.user)) {
    store.dispatch(logout(true));
    return;
  }
  store.dispatch({ type: auth0ActionTypes.setAuthenticationLoader, payload: false } satisfies AuthAction);
}

/** Keeps the present language if the backend names an unknown one. */
function applyLanguage(key = ''): void {
  if (isLanguageCode(key)) onLanguageSelected({ key, label: languageObject[key] });
}

/** Cards that the driver has put in order keep their places, and new ones follow. */
function showCards({ drivingTimes, restingTimes }: ServiceTimesDashboard, order: DashboardCard[]): void {
  const flags: Record<string, boolean> = { ...restingTimes, ...drivingTimes };
  const cards = Object.entries(dashboardConstants) as [DashboardCard, string][];
  const dashboard = Object.fromEntries(
    cards.map(([card, flag]): [string, Card] => [card, flags[flag] ? 'Available' : 'NotAvailable']),
  ) as Record<DashboardCard, Card>;
  store.dispatch(configActions.updateDashboardValue({ dashboard }));
  const inOrder = [...new Set([...order, ...cards.map(([card]) => card)])];
  const shown = inOrder.filter((card) => dashboard[card] === 'Available');
  store.dispatch(serviceTimesActions.setAvailDashboardContent(shown));
}
