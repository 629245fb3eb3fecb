import { settingActionTypes } from './settingActionTypes';
import type { SettingState } from './settingReducer';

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
  validatePassword: creator<unknown>(types.validatePassword),
  setSnackBarWithMessage: creator<unknown>(types.setSnackBarWithMessage),
  updateTapCount: creator<number>(types.updateTapCount),
  updateBroadcastStatus: creator<SettingState['deleteBroadcastStatus']>(types.setDeleteBroadcastStatus),
  updateProfilePicture: (uri: string | undefined, picturesData: unknown[]) => ({
    type: types.updateProfilePicture,
    payload: { uri, picturesData },
  }),
  setClearStorage: () => ({ type: types.clearStorage }),
};
