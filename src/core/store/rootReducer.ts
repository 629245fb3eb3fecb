import { combineReducers, type UnknownAction } from '@reduxjs/toolkit';
import { activitiesReducer } from '@/activities/state/activitiesReducer';
import { activityReducer } from '@/activities/state/activityReducer';
import { driveStateEventsReducer } from '@/activities/state/driveStateEventsReducer';
import { driveStateReducer } from '@/activities/state/driveStateReducer';
import { conversationsReducer } from '@/chat/state/conversationsReducer';
import { bffReducer } from '@/core/bff/state/bffReducer';
import { configReducer } from '@/core/configuration/state/configReducer';
import { deviceReducer } from '@/core/device/state/deviceReducer';
import { settingActionTypes } from '@/core/device/state/settingActions';
import { settingReducer } from '@/core/device/state/settingReducer';
import { environmentOfSignIn } from '@/core/environments/environments';
import { mainNavigationReducer } from '@/core/pages/state/mainNavigationReducer';
import { pubnubReducer } from '@/core/realtime/state/pubnubReducer';
import { languageReducer } from '@/core/startup/state/languageReducer';
import { messagingReducer } from '@/messaging/state/messagingReducer';
import { scheduleReducer } from '@/planning/schedule/state/scheduleReducer';
import { planningReducer } from '@/planning/state/planningReducer';
import { barcodeScannerReducer } from '@/questionpath/state/barcodeScannerReducer';
import { questionPathReducer } from '@/questionpath/state/questionPathReducer';
import { setPalletReducer } from '@/questionpath/state/setPalletReducer';
import { setScanReducer } from '@/questionpath/state/setScanReducer';
import { ecoReportingReducer } from '@/servicetimes/eco/state/ecoReportingReducer';
import { alertsReducer } from '@/servicetimes/state/alertsReducer';
import { serviceTimesReducer } from '@/servicetimes/state/serviceTimesReducer';
import { authReducer } from '@/signin/state/authReducer';
import { automaticAuthenticationReducer } from '@/signin/state/automaticAuthenticationReducer';
import { companyReducer } from '@/signin/state/companyReducer';
import { profileReducer } from '@/signin/state/profileReducer';
import { linkVehicleReducer } from '@/vehiclelink/state/linkVehicleReducer';
import { stateVersion } from './saving/migrations';
import type { SavedSlice } from './saving/savedSlices';
import type { PersistState, RootState } from './storeTypes';

/** Dispatched once, with the slices of the saved state. */
export const stateRestored = 'STATE_RESTORED';

type RestoredAction = { type: typeof stateRestored; payload: Partial<Pick<RootState, SavedSlice>> };

const persistStartState: PersistState = { version: stateVersion, rehydrated: false };

const slicesReducer = combineReducers({
  device: deviceReducer,
  auth: authReducer,
  serviceTimesData: serviceTimesReducer,
  activityReducer,
  mainNavigation: mainNavigationReducer,
  language: languageReducer,
  config: configReducer,
  driveState: driveStateReducer,
  bffReducer,
  messagingReducer,
  pubnub: pubnubReducer,
  questionPath: questionPathReducer,
  planning: planningReducer,
  setting: settingReducer,
  profile: profileReducer,
  setScan: setScanReducer,
  setPallet: setPalletReducer,
  barcodeScanner: barcodeScannerReducer,
  company: companyReducer,
  automaticAuthenticationReducer,
  linkVehicleReducer,
  conversations: conversationsReducer,
  activities: activitiesReducer,
  ecoReporting: ecoReportingReducer,
  schedule: scheduleReducer,
  driveStateEvents: driveStateEventsReducer,
  alerts: alertsReducer,
  _persist: (state: PersistState = persistStartState) => state,
});

export function rootReducer(state: RootState | undefined, action: UnknownAction): RootState {
  if (state && action.type === settingActionTypes.clearStorage) {
    return { ...slicesReducer(undefined, action), _persist: state._persist };
  }
  if (state && action.type === stateRestored) {
    const { payload } = action as RestoredAction;
    return withEnvironment({ ...state, ...payload, _persist: { ...state._persist, rehydrated: true } });
  }
  return slicesReducer(state, action);
}

/** Sets the environment of a driver at work whose configuration is lost. Without it every request would fail. */
function withEnvironment(state: RootState): RootState {
  const { auth, config } = state;
  if (!auth.user || config.environment) return state;
  return { ...state, config: { ...config, environment: environmentOfSignIn(auth.auth0Config) } };
}
