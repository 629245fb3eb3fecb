import { useEffect, useEffectEvent } from 'react';
import { useDispatch, useSelector, useStore } from 'react-redux';
import type { AppDispatch } from '../../store/AppStore';
import type { RootState } from '../../store/RootState';
import { requestDriverStatus } from '../../vehiclelink/requestDriverStatus';
import { isQuillonOnlyDriver } from '../driverAccess';
import type { AuthAction } from '../state/AuthAction';
import { auth0ActionTypes } from '../state/auth0ActionTypes';

/**
 * Goes on with a sign-in that lost the network, or that ended with the app. True for a driver of the fleet platform
 * alone, who has nothing to choose.
 */
export function useInterruptedSignIn(): boolean {
  const dispatch = useDispatch<AppDispatch>();
  const { getState } = useStore<RootState>();
  const isFleetDriver = useSelector(({ auth }: RootState) => isQuillonOnlyDriver(auth.user));
  const isConnected = useSelector(({ device }: RootState) => !!device.isConnected);

  const goOn = useEffectEvent(() => {
    const { driverId, showAuthenticationLoader } = getState().auth;
    if (!isConnected || !(isFleetDriver || showAuthenticationLoader)) return;
    // Without an id the preferences are asked for again anyway, and bring it.
    dispatch({ type: auth0ActionTypes.setAuthenticationLoader, payload: true } satisfies AuthAction);
    if (driverId) void requestDriverStatus(driverId);
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: the network's return is the occasion
  useEffect(() => goOn(), [isConnected]);

  return isFleetDriver;
}
