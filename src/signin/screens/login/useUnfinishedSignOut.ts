/*
 * Finishes a sign-out whose requests did not get through. The pending unlink is tried on mount,
 * when the network returns and when the app comes to the front, each time only while connected.
 * Queued messages are retried on a timer, but just after a forced logout and as long as some are
 * due.
 */
import { useEffect, useEffectEvent } from 'react';
import { useDispatch, useSelector } from 'react-redux';
import { BFFClient } from '@/core/bff/BFFClient';
import { bffConnectionStates } from '@/core/bff/bffConnectionStates';
import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import type { AppDispatch, RootState } from '@/core/store/storeTypes';
import { onAppStateChange } from '@/platform/lifecycle/appState';
import { sendPendingUnlink } from '@/signin/signout/sendPendingUnlink';
import { authenticationStates } from '@/signin/state/authStates';

/**
 * In milliseconds; the log text below names the same 30 seconds, so change both together.
 */
const timeBetweenTries = 30_000;

/** Sends what the last sign-out could not send, as long as nobody is signed in. */
export function useUnfinishedSignOut(): void {
  const dispatch = useDispatch<AppDispatch>();
  const isConnected = useSelector(({ device }: RootState) => device.isConnected === true);
  const hasMessages = useSelector(({ bffReducer }: RootState) => bffReducer.hasDueMessages);
  const isForced = useSelector(
    ({ auth }: RootState) => auth.loggedInState === authenticationStates.force_logout,
  );

  // An effect event sees the current connection, although the listener below is registered only
  // once.
  const sendUnlink = useEffectEvent(() => {
    if (isConnected) void dispatch(sendPendingUnlink());
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: the unlink is sent again when the network is back
  useEffect(() => sendUnlink(), [isConnected]);
  useEffect(
    () =>
      onAppStateChange((state) => {
        if (state === 'active') sendUnlink();
      }),
    [],
  );

  const isRetrying = isForced && isConnected && !!hasMessages;
  useEffect(() => {
    if (!isRetrying) return undefined;
    logger.info(LogFeatures.LOGIN, 'LoginPage | Will retry sending after 30 seconds');
    // The first try comes after 30 seconds, not at once. Losing the network or emptying the queue
    // clears the timer.
    const timer = setInterval(sendMessages, timeBetweenTries);
    return () => clearInterval(timer);
  }, [isRetrying]);
}

function sendMessages(): void {
  // A tick during a running transfer is skipped; the next one tries again.
  if (BFFClient.connectionState === bffConnectionStates.sending) return;
  logger.info(LogFeatures.LOGIN, 'LoginPage | Retry to send remaining driverBff messages');
  BFFClient.sendQueue().catch((error) =>
    logger.info(LogFeatures.LOGIN, 'LoginPage | Remaining driverBff messages not sent', String(error)),
  );
}
