import { appConstants, type DeviceType, deviceTypes } from '@/core/constants/appConstants';
import { questionPathLoadingStates } from '@/core/constants/questionPathLoadingStates';
import type { SettingState } from '@/core/device/state/settingReducer';
import { type PageName, PageNames } from '@/core/pages/PageNames';
import { platformOf } from '@/core/store/driverPlatform';
import { platformKind } from '@/platform/device/platformKind';
import type { AuthState, VehicleLinkState } from '@/signin/signInTypes';
import { authenticationStates, vehicleLinkStates } from '@/signin/state/authStates';
import { AutomaticSiginConstants } from '@/signin/state/automaticAuthenticationActions';
import type { AutomaticAuthenticationState } from '@/signin/state/automaticAuthenticationReducer';
import type { SelectedVehicle } from '@/vehiclelink/vehicleLinkTypes';

const {
  logging_in,
  log_in_failed,
  logged_out,
  force_logout,
  refresh_tokens_failed,
  begin_logout,
  log_in_success,
} = authenticationStates;
const signedOutStates: readonly string[] = [logging_in, log_in_failed, logged_out, force_logout];

/**
 * The screen of a driver who is not at work: for signing in, signing out, or changing an initial password. None while
 * tokens could not be renewed because there is no network.
 */
export function getHousekeepingScreenId(
  resetPassword: AuthState['resetPassword'],
  appVersion: AuthState['selectedAppVersion'],
  loggedInState: AuthState['loggedInState'],
  isConnected: boolean | null | undefined,
  isPrivacyPolicy: AuthState['isPrivacyPolicy'],
  resetPasswordWebView: AuthState['resetPasswordWebView'],
): PageName | undefined {
  if (isPrivacyPolicy !== true) return PageNames.PrivacyPolicy;
  if (resetPasswordWebView?.uri) return PageNames.ResetPassword;
  if (signedOutStates.includes(loggedInState)) return PageNames.Authentication;
  if (loggedInState === refresh_tokens_failed && isConnected) return PageNames.Authentication;
  if (loggedInState === begin_logout) return PageNames.Logout;
  if (loggedInState === log_in_success && !appVersion) return PageNames.SelectEnvironment;
  if (resetPassword === 'no' && platformOf(appVersion) === 'older') return PageNames.ChangePassword;
  return undefined;
}

const { linked, unlinking } = vehicleLinkStates;
const { waitingForVehicleLinking, loading } = questionPathLoadingStates;

/** The screen of a driver of the older platform: first the permissions, then the vehicle, then the main screen. */
export function getStackScreenId(
  vehicleLinkState: VehicleLinkState,
  loadingState: questionPathLoadingStates | undefined,
  loadISManually: boolean,
  permissionDenied: boolean,
  permissionLocationAlways: boolean,
): PageName {
  const needsLocationAlways = platformKind() === 'ios';
  if (permissionDenied || (needsLocationAlways && !permissionLocationAlways)) return PageNames.AppPermissions;
  const hasVehicle = vehicleLinkState === linked || vehicleLinkState === unlinking;
  if (!loadISManually && !hasVehicle) return PageNames.LinkVehicle;
  if (loadingState === waitingForVehicleLinking || loadingState === loading) return PageNames.LinkVehicle;
  return PageNames.Main;
}

/** The state on which the screen of a driver of the fleet platform depends. */
interface FleetDriverState
  extends Pick<AuthState, 'loggedInState' | 'resetPassword' | 'resetPasswordWebView'>,
    Pick<
      SettingState,
      'isTachoPresent' | 'isTachoInserted' | 'skipVehicle' | 'switchPage' | 'permissionDenied'
    >,
    Pick<AutomaticAuthenticationState, 'isVehicleUsed' | 'vehicleAccessStatus'> {
  appVersion: AuthState['selectedAppVersion'];
  selectedVehicle: SelectedVehicle | undefined;
  deviceType: DeviceType | undefined;
}

/** The screen of a driver of the fleet platform. */
export function getStackScreenIdV2({
  appVersion,
  selectedVehicle,
  isVehicleUsed,
  vehicleAccessStatus,
  isTachoPresent,
  isTachoInserted,
  skipVehicle,
  switchPage,
  loggedInState,
  deviceType,
  permissionDenied,
  resetPassword,
  resetPasswordWebView,
}: FleetDriverState): PageName {
  if (permissionDenied) return PageNames.AppPermissions;
  if (resetPasswordWebView?.uri) return PageNames.ResetPassword;
  // A tablet shows a dialog over the page on view instead.
  if (deviceType === deviceTypes.phone && vehicleAccessStatus) {
    const { AccessRequested, Denied } = AutomaticSiginConstants;
    if (!isVehicleUsed && vehicleAccessStatus !== Denied) return PageNames.AutomaticSignout;
    if (isVehicleUsed && vehicleAccessStatus === AccessRequested) return PageNames.AutomaticSignin;
  }
  if (loggedInState === authenticationStates.log_in_success && resetPassword === 'no') {
    return PageNames.ChangePassword;
  }
  if (skipVehicle || switchPage === appConstants.switchPages.vehicle) return PageNames.DriverActivitiesModule;
  // With the driver's card in the tachograph the vehicle is linked without the app.
  const linksByCard = isTachoPresent && isTachoInserted;
  if (appVersion && !selectedVehicle && !linksByCard) return PageNames.SelectVehicle;
  return PageNames.DriverActivitiesModule;
}
