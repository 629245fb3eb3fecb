import { BFFClient } from '../core/bff/BFFClient';
import { LogFeatures } from '../core/logging/LogFeatures';
import { logger } from '../core/logging/logger';
import { getAccessToken } from '../core/signin/auth0Actions';
import { persistor, store } from '../core/store/store';
import { makeReceivers } from './makeReceivers';
import { queuedMessageTypes } from './queuedMessageTypes';

/** The client is one for the whole process, and a second receiver of a kind would handle every answer twice. */
let isSetUp = false;
let isOpening = false;

/** Makes the client ready to send. When its queue could not be opened, the next call tries that again. */
export function setUpBffClient(): void {
  if (isOpening || BFFClient.isBffClientReady()) return;
  if (!store.getState()._persist.rehydrated) {
    // Whose requests these are is in the saved state.
    persistor.subscribe(setUpBffClient);
    return;
  }
  if (!isSetUp) {
    isSetUp = true;
    for (const messageType of queuedMessageTypes) BFFClient.addMessageTypeToBeQueued(messageType);
    for (const receiver of makeReceivers()) BFFClient.addResponseReceiver(receiver);
    BFFClient.setTokenCallBack(getAccessToken);
    BFFClient.addStore(store);
  }
  isOpening = true;
  BFFClient.initQueueDb()
    .catch((error: unknown) =>
      logger.error(
        LogFeatures.COMMUNICATION,
        'App | handleStoreReady | Failed to initialize queue db',
        String(error),
      ),
    )
    .finally(() => {
      isOpening = false;
    });
}
