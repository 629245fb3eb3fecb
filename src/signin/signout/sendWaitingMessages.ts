import { BFFClient } from '@/core/bff/BFFClient';
import { bffConnectionStates } from '@/core/bff/bffConnectionStates';
import { isAlreadySending } from '@/core/bff/sendFailures';
import { whenReady } from '@/core/bff/whenReady';
import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import { store } from '@/core/store/store';
import { currentSession } from '../currentSession';
import { signOutTimes } from './LogoutInteractor';

/**
 * Sends everything that waits in the driver's queue, also when a drain is sending it already. Rejects when something
 * has to stay there. The store hears how far the queue has come.
 */
export async function sendWaitingMessages(): Promise<void> {
  const session = currentSession();
  const isOver = () => session !== currentSession();
  const queue = () => store.getState().bffReducer;
  await whenReady();
  try {
    await BFFClient.retryAll();
    do {
      await sendBatch(isOver);
      if (BFFClient.connectionState === bffConnectionStates.noBFFConnection) {
        throw new Error('The backend does not take the messages');
      }
    } while (!isOver() && queue().hasDueMessages);
    // What is left goes out only when he signs in on this device again, and he has to know that.
    if (!isOver() && queue().hasMessagesInQueue) throw new Error('The backend fails on some of the messages');
  } finally {
    bffConnectionStates.isSendingQueueRequestOnLogout = false;
  }
  if (isOver()) throw new Error('The driver has signed out meanwhile');
}

async function sendBatch(isOver: () => boolean): Promise<void> {
  while (!isOver()) {
    // A drain that runs already sees this flag, too: it reports its progress, and stops after the batch.
    bffConnectionStates.isSendingQueueRequestOnLogout = true;
    try {
      await BFFClient.sendQueue(true);
      return;
    } catch (error) {
      if (!isAlreadySending(error)) throw error;
      logger.info(LogFeatures.SIGNOUT, 'Signout |  sendingFailed | AlreadySendingError.');
    }
    await new Promise((resolve) => setTimeout(resolve, signOutTimes.queueWait));
  }
}
