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

/** The state of the persistence layer. `rehydrated` is true once the saved state is restored. */
export interface PersistState {
  version: number;
  rehydrated: boolean;
}

/** The slices of the one state store, by key, and for which platform's drivers they are. */
export interface RootState {
  // Both platforms

  /** Who drives, the session, and to which platform he belongs. */
  auth: AuthState;
  /** The phone or tablet: its size, how it is held, and whether it has a network. */
  device: DeviceState;
  /** The line to the backend, and whether requests wait. */
  bffReducer: BffState;
  /** The settings of the office for the vehicle and the driver. */
  config: ConfigState;
  language: LanguageState;
  /** The driver's own settings, the app's permissions, and the page on view before and after the work. */
  setting: SettingState;
  /** The page on view at work, and the bars around it. */
  mainNavigation: MainNavigationState;
  /** The driver's card in the header bar, and the progress of a sign-out that sends the queue. */
  profile: ProfileState;
  /** Actions that can be started, and the workflows that run. */
  questionPath: QuestionPathState;
  /** The products of the running question about barcodes. */
  setScan: SetScanState;
  /** The pallets of the running question about pallets. */
  setPallet: SetPalletState;
  barcodeScanner: BarcodeScannerState;
  /** The cards with driving and resting times, and the preferences that the fleet platform keeps for its drivers. */
  serviceTimesData: ServiceTimesState;
  /** The address for pushes; on the older platform also the vehicle's channel. */
  pubnub: PubnubState;

  // The older platform

  /** The driver's day and its history. For the fleet platform it is `activities`. */
  activityReducer: ActivityV1State;
  /** The drive state and the positions, as the phone finds them. For the fleet platform it is `driveStateEvents`. */
  driveState: DriveStateState;
  /** Trips, places, jobs and products. For the fleet platform it is `schedule`. */
  planning: PlanningState;
  /** Text messages with the office. For the fleet platform it is `conversations`. */
  messagingReducer: MessagingState;

  // The fleet platform

  /** The driver's day and its history. */
  activities: ActivitiesState;
  /** Whether the vehicle drives, as the platform reports it. */
  driveStateEvents: DriveStateEventsState;
  /** Trips with their missions and actions. */
  schedule: ScheduleState;
  /** The chat. */
  conversations: ConversationsState;
  /** The company, and its vehicles to choose from. */
  company: CompanyState;
  /** The vehicle that the driver has, or is about to get. On the older platform `auth` has it. */
  linkVehicleReducer: LinkVehicleState;
  /** One driver hands his vehicle over to another. */
  automaticAuthenticationReducer: AutomaticAuthenticationState;
  /** How economically the driver drives. */
  ecoReporting: EcoReportingState;
  /** Notices that a driver does not want to see again until the app is closed. */
  alerts: AlertsState;

  _persist: PersistState;
}

export type AppDispatch = ThunkDispatch<RootState, undefined, UnknownAction> &
  (<Action extends UnknownAction>(action: Action | undefined) => Action | undefined);
/** An action that is a function: it gets `dispatch` and `getState` and may dispatch at any time. */
export type AppThunk<Result = void> = ThunkAction<Result, RootState, undefined, UnknownAction>;
export type AppStore = Omit<Store<RootState, UnknownAction>, 'dispatch'> & { dispatch: AppDispatch };
