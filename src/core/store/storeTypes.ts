import type { Store, ThunkAction, ThunkDispatch, UnknownAction } from '@reduxjs/toolkit';
import type { ActivitiesState } from '@/activities/state/activitiesReducer';
import type { ActivityV1State } from '@/activities/state/activityReducer';
import type { DriveStateEventsState } from '@/activities/state/driveStateEventsReducer';
import type { DriveStateState } from '@/activities/state/driveStateReducer';
import type { ConversationsState } from '@/chat/state/conversationsState';
import type { BffState } from '@/core/bff/state/bffReducer';
import type { ConfigState } from '@/core/configuration/state/ConfigState';
import type { DeviceState } from '@/core/device/state/deviceReducer';
import type { SettingState } from '@/core/device/state/settingReducer';
import type { MainNavigationState } from '@/core/pages/state/mainNavigationReducer';
import type { PubnubState } from '@/core/realtime/state/pubnubReducer';
import type { LanguageState } from '@/core/startup/state/languageReducer';
import type { MessagingState } from '@/messaging/state/messagingReducer';
import type { ScheduleState } from '@/planning/schedule/state/ScheduleState';
import type { PlanningState } from '@/planning/state/PlanningState';
import type { BarcodeScannerState } from '@/questionpath/state/barcodeScannerReducer';
import type { QuestionPathState } from '@/questionpath/state/questionPathReducer';
import type { SetPalletState } from '@/questionpath/state/setPalletReducer';
import type { SetScanState } from '@/questionpath/state/setScanReducer';
import type { EcoReportingState } from '@/servicetimes/eco/state/ecoReportingReducer';
import type { AlertsState } from '@/servicetimes/state/alertsReducer';
import type { ServiceTimesState } from '@/servicetimes/state/serviceTimesReducer';
import type { AuthState } from '@/signin/state/authReducer';
import type { AutomaticAuthenticationState } from '@/signin/state/automaticAuthenticationReducer';
import type { CompanyState } from '@/signin/state/companyReducer';
import type { ProfileState } from '@/signin/state/profileReducer';
import type { LinkVehicleState } from '@/vehiclelink/state/linkVehicleReducer';

/** What the persistence layer says of itself. `rehydrated` is true once the stored state is back. */
export interface PersistState {
  version: number;
  rehydrated: boolean;
}

/** The slices of the one state store, by key. */
export interface RootState {
  device: DeviceState;
  auth: AuthState;
  serviceTimesData: ServiceTimesState;
  activityReducer: ActivityV1State;
  mainNavigation: MainNavigationState;
  language: LanguageState;
  config: ConfigState;
  driveState: DriveStateState;
  bffReducer: BffState;
  messagingReducer: MessagingState;
  pubnub: PubnubState;
  questionPath: QuestionPathState;
  planning: PlanningState;
  setting: SettingState;
  profile: ProfileState;
  setScan: SetScanState;
  setPallet: SetPalletState;
  barcodeScanner: BarcodeScannerState;
  company: CompanyState;
  automaticAuthenticationReducer: AutomaticAuthenticationState;
  linkVehicleReducer: LinkVehicleState;
  conversations: ConversationsState;
  activities: ActivitiesState;
  ecoReporting: EcoReportingState;
  schedule: ScheduleState;
  driveStateEvents: DriveStateEventsState;
  alerts: AlertsState;
  _persist: PersistState;
}

export type AppDispatch = ThunkDispatch<RootState, undefined, UnknownAction> &
  (<Action extends UnknownAction>(action: Action | undefined) => Action | undefined);
/** An action that is a function: it gets `dispatch` and `getState` and may dispatch at any time. */
export type AppThunk<Result = void> = ThunkAction<Result, RootState, undefined, UnknownAction>;
export type AppStore = Omit<Store<RootState, UnknownAction>, 'dispatch'> & { dispatch: AppDispatch };
