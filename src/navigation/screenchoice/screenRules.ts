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
 * The screen of a driver who is not at work yet: the way in, the way out, and a password that must be changed.
 * There is none while tokens could not be renewed for want of a network.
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

/** The screen of a driver of the older platform: first the permissions, then the vehicle, then the work. */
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

/** All that the screen of a driver of the fleet platform depends on. */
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
