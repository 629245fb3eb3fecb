import { CircularProgress } from 'component-kit/indicators/CircularProgress';
import { useSelector } from 'react-redux';
import { deviceTypes } from '../core/constants/deviceTypes';
import { AutomaticSignoutConstants } from '../core/signin/state/accessStatuses';
import { authenticationStates } from '../core/signin/state/authenticationStates';
import type { RootState } from '../core/store/RootState';
import { AutomaticSignoutDialog } from '../core/vehiclelink/screens/AutomaticSignoutDialog';
import { VehicleListPrefetcher } from '../core/vehiclelink/screens/VehicleListPrefetcher';
import { useExitAfterSignOut } from './useExitAfterSignOut';
import { useGenerationSetUp } from './useGenerationSetUp';
import { useQueryFocus } from './useQueryFocus';
import { useSignInOffline } from './useSignInOffline';
import { useSignOutAfterFailedRenewal } from './useSignOutAfterFailedRenewal';

/** What follows from changes of the driver's session, and what it shows over every screen. */
export function SessionFollower() {
  useQueryFocus();
  useSignInOffline();
  useGenerationSetUp();
  useSignOutAfterFailedRenewal();
  const isExiting = useExitAfterSignOut();
  const isSignedOut = useSelector(
    ({ auth }: RootState) => auth.loggedInState === authenticationStates.logged_out,
  );
  const isVehicleAskedFor = useSelector(
    ({ device, automaticAuthenticationReducer: { isVehicleUsed, vehicleAccessStatus } }: RootState) =>
      device.deviceType === deviceTypes.tablet &&
      !isVehicleUsed &&
      vehicleAccessStatus === AutomaticSignoutConstants.AccessRequested,
  );
  return (
    <>
      {isExiting && isSignedOut && <CircularProgress blockUI />}
      <AutomaticSignoutDialog open={isVehicleAskedFor} />
      <VehicleListPrefetcher />
    </>
  );
}
