import { appConstants } from '../core/constants/appConstants';
import { type DeviceType, deviceTypes } from '../core/constants/deviceTypes';
import type { SettingState } from '../core/device/state/settingReducer';
import { type PageName, PageNames } from '../core/pages/PageNames';
import type { AuthState } from '../core/signin/signInTypes';
import { AutomaticSiginConstants } from '../core/signin/state/accessStatuses';
import { authenticationStates } from '../core/signin/state/authenticationStates';
import type { AutomaticAuthenticationState } from '../core/signin/state/automaticAuthenticationReducer';
import type { SelectedVehicle } from '../core/vehiclelink/vehicleLinkTypes';

/** The screen of a driver of the fleet platform. */
export function getStackScreenIdV2(
  appVersion: AuthState['selectedAppVersion'],
  selectedVehicle: SelectedVehicle | undefined,
  isVehicleUsed: AutomaticAuthenticationState['isVehicleUsed'],
  vehicleAccessStatus: AutomaticAuthenticationState['vehicleAccessStatus'],
  isTachoPresent: boolean,
  isTachoInserted: boolean,
  skipVehicle: boolean,
  switchPage: SettingState['switchPage'],
  loggedInState: AuthState['loggedInState'],
  deviceType: DeviceType | undefined,
  permissionDenied: boolean,
  resetPassword: AuthState['resetPassword'],
  resetPasswordWebView: AuthState['resetPasswordWebView'],
): PageName {
  if (permissionDenied) return PageNames.AppPermissions;
  if (resetPasswordWebView?.uri) return PageNames.ResetPassword;
  // On a tablet a dialog over the page on view does the same.
  if (deviceType === deviceTypes.phone && vehicleAccessStatus) {
    const { AccessRequested, Denied } = AutomaticSiginConstants;
    if (!isVehicleUsed && vehicleAccessStatus !== Denied) return PageNames.AutomaticSignout;
    if (isVehicleUsed && vehicleAccessStatus === AccessRequested) return PageNames.AutomaticSignin;
  }
  if (loggedInState === authenticationStates.log_in_success && resetPassword === 'no') {
    return PageNames.ChangePassword;
  }
  if (skipVehicle || switchPage === appConstants.switchPages.vehicle) return PageNames.DriverActivitiesModule;
  // With a card in the tachograph the vehicle links itself.
  const linksByCard = isTachoPresent && isTachoInserted;
  if (appVersion && !selectedVehicle && !linksByCard) return PageNames.SelectVehicle;
  return PageNames.DriverActivitiesModule;
}
