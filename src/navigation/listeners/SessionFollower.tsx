import { focusManager } from '@tanstack/react-query';
import { CircularProgress } from 'component-kit/indicators/CircularProgress';
import { useEffect } from 'react';
import { useSelector } from 'react-redux';
import { deviceTypes } from '@/core/constants/appConstants';
import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import { store } from '@/core/store/store';
import type { RootState } from '@/core/store/storeTypes';
import { onAppStateChange } from '@/platform/lifecycle/appState';
import { type AuthAction, auth0ActionTypes } from '@/signin/state/authActions';
import { authenticationStates } from '@/signin/state/authStates';
import { AutomaticSignoutConstants } from '@/signin/state/automaticAuthenticationActions';
import { AutomaticSignoutDialog } from '@/vehiclelink/screens/handover/AutomaticSignoutDialog';
import { useVehicleOfOffice } from '@/vehiclelink/screens/useVehicleOfOffice';
import { VehicleListPrefetcher } from '@/vehiclelink/screens/VehicleListPrefetcher';
import { useExitAfterSignOut } from '../signout/useExitAfterSignOut';
import { useSignOutAfterFailedRenewal } from '../signout/useSignOutAfterFailedRenewal';
import { useGenerationSetUp } from './useGenerationSetUp';

/** Reacts to changes of the driver's session, and shows the dialogs about it over every screen. */
export function SessionFollower() {
  useQueryFocus();
  useSignInOffline();
  useGenerationSetUp();
  useSignOutAfterFailedRenewal();
  useVehicleOfOffice();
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

/** Lets stored answers of the backend be fetched again when the driver comes back to the app. */
function useQueryFocus(): void {
  useEffect(() => onAppStateChange((state) => focusManager.setFocused(state === 'active')), []);
}

/** Removes the loader when the network is lost during a sign-in, so that the driver gets the page back. */
function useSignInOffline(): void {
  const isWaitingInVain = useSelector(
    ({ auth, device }: RootState) =>
      Boolean(auth.user) && !device.isConnected && auth.showAuthenticationLoader,
  );
  useEffect(() => {
    if (!isWaitingInVain) return;
    logger.info(LogFeatures.LOGIN, 'LoginPage | Handling offline while logging in');
    store.dispatch({ type: auth0ActionTypes.setAuthenticationLoader, payload: false } satisfies AuthAction);
  }, [isWaitingInVain]);
}
