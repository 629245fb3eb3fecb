import type { SettingState } from './settingReducer';

export const settingActionTypes = {
  setApplicationTheme: 'SET_APPLICATION_THEME',
  notificationSound: 'NOTIFICATION_SOUND',
  clearStorage: 'CLEAR_STORAGE',
  permissionDenied: 'PERMISSION_DENIED',
  permissionLocationAlways: 'LOCATION_ALWAYS',
  setVehicle: 'SET_VEHICLE',
  skipVehicle: 'SKIP_VEHICLE',
  setSwitchFlag: 'SWITCH_COMPANY_OR_VEHICLE',
  setTachoPresent: 'SET_TACHO_PRESENT',
  setTachoInserted: 'SET_TACHO_INSERTED',
  setSwitchPage: 'SET_SWITCH_PAGE',
  stackScreen: 'SET_STACK_SCREEN_NAME',
  setVisibleSettingScreen: 'SET_VISIBLE_SETTING_SCREEEN',
  setLoader: 'SET_LOADER',
  validatePassword: 'SET_VALIDATE_PASSWORD_STATUS',
  setSnackBarWithMessage: 'SET_SNACKBAR_WITH_MESSAGE',
  updateProfilePicture: 'UPDATE_PROFILE_PICTURE',
  updateTapCount: 'UPDATE_TAP_COUNT',
  setVehicleSelectionScreen: 'SET_VEHICLE_SELECTION_SCREEN',
  setDeleteBroadcastStatus: 'SET_DELETE_BROADCAST_STATUS',
} as const;

const creator =
  <Payload>(type: string) =>
  (payload: Payload) => ({ type, payload });

const types = settingActionTypes;

export const settingActions = {
  setApplicationTheme: creator<string>(types.setApplicationTheme),
  setNotificationSound: creator<boolean>(types.notificationSound),
  setPermission: creator<boolean>(types.permissionDenied),
  setLocationAlways: creator<boolean>(types.permissionLocationAlways),
  setVehicle: creator<unknown>(types.setVehicle),
  skipVehicle: creator<boolean>(types.skipVehicle),
  switchCompanyOrVehicle: creator<boolean>(types.setSwitchFlag),
  setTachoPresent: creator<boolean>(types.setTachoPresent),
  setTachoInserted: creator<boolean>(types.setTachoInserted),
  setSwitchPage: creator<SettingState['switchPage']>(types.setSwitchPage),
  setVehicleSelectionScreen: creator<boolean>(types.setVehicleSelectionScreen),
  stackScreenName: creator<string | undefined>(types.stackScreen),
  setVisibleSettingScreen: creator<string | undefined>(types.setVisibleSettingScreen),
  setLoader: creator<boolean>(types.setLoader),
  validatePassword: creator<SettingState['validatePasswordStatus']>(types.validatePassword),
  setSnackBarWithMessage: (text?: string) => ({ type: types.setSnackBarWithMessage, payload: text }),
  updateTapCount: creator<number>(types.updateTapCount),
  updateBroadcastStatus: creator<SettingState['deleteBroadcastStatus']>(types.setDeleteBroadcastStatus),
  updateProfilePicture: (uri: string | undefined, picturesData: SettingState['usersImageList']) => ({
    type: types.updateProfilePicture,
    payload: { uri, picturesData },
  }),
  setClearStorage: () => ({ type: types.clearStorage }),
};
