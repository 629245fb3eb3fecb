import { awaitDuties } from '@/core/duties';
import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import type { AppThunk } from '@/core/store/storeTypes';
import { failureText } from '@/core/utils/failures';
import { currentSession } from '../currentSession';
import { ProfileActions } from '../state/profileActions';
import { beginLogout } from './beginLogout';
import { LogoutInteractor } from './LogoutInteractor';
import { endOfSignOut } from './logout';
import { sendWaitingMessages } from './sendWaitingMessages';

const logInfo = (text: string, ...parts: unknown[]) =>
  logger.info(LogFeatures.SIGNOUT, `Signout | ${text}`, ...parts);

/** The session that the dialog is ending. */
let underWay: number | undefined;

/**
 * The work of the sign-out dialog: takes the last registrations, sends everything that waits, then signs out. If one of
 * these fails, the dialog offers to try again or to sign out all the same.
 */
export const signOutAfterSending = (): AppThunk<Promise<void>> => async (dispatch, getState) => {
  const session = currentSession();
  if (underWay === session) {
    logInfo('Previous Queue Request already in process.');
    return;
  }
  underWay = session;
  const { profile, device, bffReducer } = getState();
  logInfo(
    `isSendingQueueRequest | ${profile.isSendingQueueRequest}`,
    ` | isConnected | ${device.isConnected}`,
    ` | hasMessagesInQueue | ${bffReducer.hasMessagesInQueue}`,
  );
  try {
    // Runs without network too: the end of the shift then waits in the queue with all other requests.
    await LogoutInteractor.prepareForLogout();
    if (!getState().device.isConnected) {
      logInfo('Enable the options for try again');
      dispatch(ProfileActions.updateQueueProgress(true));
      return;
    }
    logInfo('Queue Request Initiated.');
    logInfo('preparation finished - sending now.');
    const chats = awaitDuties().then(({ sendWaitingChats }) => sendWaitingChats());
    await Promise.all([sendWaitingMessages(), chats]);
    logInfo('100% completed | logging out ');
    logInfo('sending finished - logging out now.');
    await dispatch(beginLogout());
    await endOfSignOut();
    if (session === currentSession()) throw new Error('The driver is still signed in');
    logInfo('logout finished.');
    dispatch(ProfileActions.showQueueRequestDialog(false));
  } catch (error) {
    logInfo(' sendingFailed ', failureText(error));
    // The driver may have signed out by force meanwhile, and the next one must not see this failure.
    if (session === currentSession()) dispatch(ProfileActions.updateQueueProgress(true));
  } finally {
    if (underWay === session) underWay = undefined;
  }
};
