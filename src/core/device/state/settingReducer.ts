import type { UnknownAction } from 'redux';
import type { SliceTransform } from '@/core/store/saving/loadSliceTransforms';
import { auth0ActionTypes } from '@/signin/state/authActions';
import { settingActionTypes } from './settingActions';

interface UserImage {
  uri: string;
  userId: string;
}

export interface SettingState {
  /** Name of the theme that the driver chose. */
  activeTheme: string;
  notificationSoundEnabled: boolean;
  permissionDenied: boolean;
  permissionLocationAlways: boolean;
  /** The vehicle picked on the vehicle-selection page. */
  selectedVehicle?: unknown;
  isTachoPresent: boolean;
  isTachoInserted: boolean;
  skipVehicle: boolean;
  switchCompanyOrVehicle: boolean;
  switchPage?: 'COMPANY' | 'VEHICLE';
  /** The screen pushed on the settings stack. */
  stackScreenPage?: string;
  visibleSettingScreen?: string;
  loader: boolean;
  /** "fail": the provider has refused the password; "noAnswer": it could not be asked. */
  validatePasswordStatus?: false | 'success' | 'fail' | 'noAnswer';
  profilePicture?: string;
  snackBarWithMessage?: string;
  /** One for each driver who has saved a picture on this device. */
  usersImageList?: UserImage[];
  /** Taps on the login logo. */
  tapCount: number;
  /** How the deletion of the chat's broadcast table went. */
  deleteBroadcastStatus: 'success' | 'failed' | 'notcalled';
}

export const settingStartState: SettingState = {
  activeTheme: 'Light mode',
  notificationSoundEnabled: true,
  permissionDenied: false,
  permissionLocationAlways: false,
  isTachoPresent: true,
  isTachoInserted: false,
  skipVehicle: false,
  switchCompanyOrVehicle: false,
  loader: false,
  usersImageList: [],
  tapCount: 0,
  deleteBroadcastStatus: 'notcalled',
};

/** Loaders and messages that were on the screen do not come back with the next run. */
export const settingTransform: SliceTransform<SettingState> = {
  save: (slice) => slice,
  load: (stored) => ({ ...settingStartState, ...stored, loader: false, snackBarWithMessage: undefined }),
};

/** Types whose payload is the new value of one field. */
const fieldOfType: Readonly<Record<string, keyof SettingState>> = {
  [settingActionTypes.setApplicationTheme]: 'activeTheme',
  [settingActionTypes.notificationSound]: 'notificationSoundEnabled',
  [settingActionTypes.permissionDenied]: 'permissionDenied',
  [settingActionTypes.permissionLocationAlways]: 'permissionLocationAlways',
  [settingActionTypes.setVehicle]: 'selectedVehicle',
  [settingActionTypes.skipVehicle]: 'skipVehicle',
  [settingActionTypes.setSwitchFlag]: 'switchCompanyOrVehicle',
  [settingActionTypes.setTachoPresent]: 'isTachoPresent',
  [settingActionTypes.setTachoInserted]: 'isTachoInserted',
  [settingActionTypes.setSwitchPage]: 'switchPage',
  [settingActionTypes.stackScreen]: 'stackScreenPage',
  [settingActionTypes.setVisibleSettingScreen]: 'visibleSettingScreen',
  [settingActionTypes.setLoader]: 'loader',
  [settingActionTypes.validatePassword]: 'validatePasswordStatus',
  [settingActionTypes.setSnackBarWithMessage]: 'snackBarWithMessage',
  [settingActionTypes.updateTapCount]: 'tapCount',
  [settingActionTypes.setDeleteBroadcastStatus]: 'deleteBroadcastStatus',
};

type SettingAction =
  | { type: typeof auth0ActionTypes.logout }
  | {
      type: typeof settingActionTypes.updateProfilePicture;
      payload?: { uri?: string; picturesData?: UserImage[] };
    }
  | { type: typeof settingActionTypes.setVehicleSelectionScreen; payload: boolean };

export function settingReducer(
  state: SettingState | undefined = settingStartState,
  unknownAction: UnknownAction,
): SettingState {
  const field = Object.hasOwn(fieldOfType, unknownAction.type) ? fieldOfType[unknownAction.type] : undefined;
  // The planning has a loader and an action of this name too, with a record as its payload.
  if (field === 'loader' && typeof unknownAction.payload !== 'boolean') return state;
  if (field) return { ...state, [field]: unknownAction.payload };

  const action = unknownAction as SettingAction;
  switch (action.type) {
    case auth0ActionTypes.logout:
      return { ...settingStartState, usersImageList: state.usersImageList };
    case settingActionTypes.updateProfilePicture:
      return {
        ...state,
        profilePicture: action.payload?.uri,
        usersImageList: action.payload?.picturesData,
      };
    case settingActionTypes.setVehicleSelectionScreen:
      return { ...state, skipVehicle: !action.payload, switchCompanyOrVehicle: action.payload };
    default:
      return state;
  }
}
