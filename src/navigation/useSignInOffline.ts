import { useEffect } from 'react';
import { useSelector } from 'react-redux';
import { LogFeatures } from '../core/logging/LogFeatures';
import { logger } from '../core/logging/logger';
import type { AuthAction } from '../core/signin/state/AuthAction';
import { auth0ActionTypes } from '../core/signin/state/auth0ActionTypes';
import type { RootState } from '../core/store/RootState';
import { store } from '../core/store/store';

/** A sign-in that loses the network waits for nothing more: the driver gets the page back. */
export function useSignInOffline(): void {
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
