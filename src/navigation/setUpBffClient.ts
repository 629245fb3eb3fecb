import { BFFClient } from '../core/bff/BFFClient';
import { getAccessToken } from '../core/signin/auth0Actions';
import { persistor, store } from '../core/store/store';
import { makeReceivers } from './makeReceivers';
import { queuedMessageTypes } from './queuedMessageTypes';

/** The client is one for the whole process, and a second receiver of a kind would handle every answer twice. */
let isSetUp = false;

/** Makes the client ready to send. */
export function setUpBffClient(): void {
  if (isSetUp) return;
  if (!store.getState()._persist.rehydrated) {
    // Whose requests these are is in the saved state.
    persistor.subscribe(setUpBffClient);
    return;
  }
  isSetUp = true;
  for (const messageType of queuedMessageTypes) BFFClient.addMessageTypeToBeQueued(messageType);
  for (const receiver of makeReceivers()) BFFClient.addResponseReceiver(receiver);
  BFFClient.setTokenCallBack(getAccessToken);
  BFFClient.addStore(store);
  BFFClient.initQueueDb();
}
