import { useEffect } from 'react';
import { useDispatch, useSelector } from 'react-redux';
import { LogFeatures } from '../core/logging/LogFeatures';
import { logger } from '../core/logging/logger';
import { signOutAfterSending } from '../core/signin/signOutAfterSending';
import { authenticationStates } from '../core/signin/state/authenticationStates';
import { ProfileActions } from '../core/signin/state/profileActions';
import type { AppDispatch } from '../core/store/AppStore';
import type { RootState } from '../core/store/RootState';

/** Time for the requests of the last moment to find their way into the queue. */
const timeBeforeStart = 2000;
/** After so long without any progress the driver may choose. */
const patience = 30_000;

/** The sign-out behind the dialog: it starts by itself, also when the network has come back. */
export function useSignOut(): void {
  const dispatch = useDispatch<AppDispatch>();
  const {
    isSendingQueueRequest: isOpen,
    isErrorInSendingQueueRequest: hasFailed,
    queueRequestCount,
  } = useSelector(({ profile }: RootState) => profile);
  const isConnected = useSelector(({ device }: RootState) => device.isConnected);
  const hasMessages = useSelector(({ bffReducer }: RootState) => bffReducer.hasMessagesInQueue);
  const loggedInState = useSelector(({ auth }: RootState) => auth.loggedInState);

  // biome-ignore lint/correctness/useExhaustiveDependencies: each of these changes makes another try worth while
  useEffect(() => {
    if (!isOpen) return undefined;
    const timer = setTimeout(() => void dispatch(signOutAfterSending()), timeBeforeStart);
    return () => clearTimeout(timer);
  }, [dispatch, isOpen, hasFailed, isConnected, hasMessages]);

  // biome-ignore lint/correctness/useExhaustiveDependencies: a request that was answered is progress, and so is the next step
  useEffect(() => {
    if (!isOpen || hasFailed) return undefined;
    const timer = setTimeout(() => dispatch(ProfileActions.updateQueueProgress(true)), patience);
    return () => clearTimeout(timer);
  }, [dispatch, isOpen, hasFailed, queueRequestCount, loggedInState]);

  useEffect(() => {
    if (!isOpen || loggedInState !== authenticationStates.logged_out) return;
    logger.info(LogFeatures.SIGNOUT, 'Signout | logout state updated, Hide the dialog view.');
    dispatch(ProfileActions.showQueueRequestDialog(false));
  }, [dispatch, isOpen, loggedInState]);
}
