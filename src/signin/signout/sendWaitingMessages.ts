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
 * Sends everything that waits in the driver's queue, even if a drain is already sending it. Rejects when a request has
 * to stay there. The progress is in the store.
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
    // The driver has to know of the requests that are left: they go out only when he signs in on this device again.
    if (!isOver() && queue().hasMessagesInQueue) throw new Error('The backend fails on some of the messages');
  } finally {
    bffConnectionStates.isSendingQueueRequestOnLogout = false;
  }
  if (isOver()) throw new Error('The driver has signed out meanwhile');
}

async function sendBatch(isOver: () => boolean): Promise<void> {
  while (!isOver()) {
    // With this flag a drain that already runs reports its progress too, and stops after the batch.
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
