import { BFFClient } from '../bff/BFFClient';
import { bffConnectionStates } from '../bff/bffConnectionStates';
import type { AppThunk } from '../store/AppStore';

const { idle, sending } = bffConnectionStates;

const pause = 100;
const longestWait = 10_000;

/**
 * What the driver started in a vehicle is taken only while he has it, so the queue goes first. Nobody waits for a
 * backend that is away.
 */
export const sendBeforeLeaving = (): AppThunk<Promise<void>> => async (_dispatch, getState) => {
  const areWaiting = () => getState().bffReducer.hasMessagesInQueue;
  const canBeSent = () => [idle, sending].some((state) => state === BFFClient.connectionState);
  if (!areWaiting()) return;
  // Fails when they are being sent already, which is as good.
  BFFClient.sendQueue().catch(() => undefined);
  for (let waited = 0; areWaiting() && canBeSent() && waited < longestWait; waited += pause) {
    await new Promise((resolve) => setTimeout(resolve, pause));
  }
};
