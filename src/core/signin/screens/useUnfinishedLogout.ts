import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { useDispatch } from 'react-redux';
import { BFFClient } from '../../bff/BFFClient';
import { bffConnectionStates } from '../../bff/bffConnectionStates';
import { failureText } from '../../bff/failureText';
import { LogFeatures } from '../../logging/LogFeatures';
import { logger } from '../../logging/logger';
import type { AppDispatch } from '../../store/AppStore';
import { currentSession } from '../currentSession';
import { LogoutInteractor } from '../LogoutInteractor';
import { logout } from '../logout';
import { sendWaitingMessages } from '../sendWaitingMessages';

export type LogoutStatus = 'sending' | 'noNetwork' | 'failed';

const logInfo = (...parts: unknown[]) => logger.info(LogFeatures.LOGIN, ...parts);

/** Goes on with the sign-out as soon as the page is there, and once more whenever the driver asks for it. */
export function useUnfinishedLogout(): { status: LogoutStatus; retry: () => void } {
  const dispatch = useDispatch<AppDispatch>();
  const [status, setStatus] = useState<LogoutStatus>('sending');
  const isPrepared = useRef(false);

  const attempt = async () => {
    const session = currentSession();
    setStatus('sending');
    try {
      if (!isPrepared.current) await LogoutInteractor.prepareForLogout();
      isPrepared.current = true;
      logInfo('Logout | preparation finished - sending now.');
      await sendWaitingMessages();
      logInfo('Logout | sending finished - logging out now.');
      await dispatch(logout());
      if (session === currentSession()) throw new Error('The driver is still signed in');
      logInfo('Logout | logout finished.');
    } catch (error) {
      logInfo('Logout | failed: ', failureText(error));
      const isOffline = BFFClient.connectionState === bffConnectionStates.noNetworkConnection;
      setStatus(isOffline ? 'noNetwork' : 'failed');
    }
  };
  const begin = useEffectEvent(() => void attempt());
  useEffect(() => begin(), []);

  return { status, retry: () => void attempt() };
}
