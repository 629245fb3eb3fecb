import nfcManager, { NfcError, NfcEvents, NfcTech, type TagEvent } from 'react-native-nfc-manager';
import { platformKind } from '../device/platformKind';
import type { NfcReader, TagReading } from './NfcReaderType';

/** The platform has one place for the listener of each event. */
function listen(event: NfcEvents, listener: (data: never) => void): () => void {
  const setListener = nfcManager.setEventListener as (
    name: NfcEvents,
    listener: ((data: never) => void) | null,
  ) => void;
  setListener.call(nfcManager, event, listener);
  return () => setListener.call(nfcManager, event, null);
}

const androidReader: NfcReader = {
  hasSheet: false,
  start: () => nfcManager.start(),
  isEnabled: () => nfcManager.isEnabled(),
  onStateChanged: (listener) => listen(NfcEvents.StateChanged, listener),
  readTags({ onTag, onFailure }) {
    const stopListening = listen(NfcEvents.DiscoverTag, ({ id }: TagEvent) => id && onTag(id));
    nfcManager.registerTagEvent().catch(onFailure);
    return () => {
      stopListening();
      nfcManager.unregisterTagEvent().catch(onFailure);
    };
  },
  async openSettings() {
    await nfcManager.goToNfcSetting();
  },
};

/** Settles when the last sheet is gone: until then the system opens no other. */
let lastSheet: Promise<void> = Promise.resolve();
/** In milliseconds. Asked again at once, some iPhones open no sheet and never answer. */
const pauseBetweenSheets = 1000;

const iosReader: NfcReader = {
  ...androidReader,
  hasSheet: true,
  readTags(reading) {
    let isWanted = true;
    const readInTurn = async () => {
      if (!isWanted) return;
      await readUntilClosed(reading, () => isWanted).catch(reading.onFailure);
      await new Promise((resolve) => setTimeout(resolve, pauseBetweenSheets));
    };
    lastSheet = lastSheet.then(readInTurn);
    return () => {
      isWanted = false;
      void nfcManager.cancelTechnologyRequest();
    };
  },
};

/**
 * Tag after tag, until the driver or the app closes the system's sheet. The event of an iPhone has a tag's content and
 * not its id: that is told only to whoever asks for the tag itself.
 */
async function readUntilClosed({ invitation, onTag }: TagReading, isWanted: () => boolean): Promise<void> {
  let lastId: string | undefined;
  try {
    // This kind stands for a tag of any kind.
    await nfcManager.requestTechnology(NfcTech.Ndef, { alertMessage: invitation });
    while (isWanted()) {
      const id = (await nfcManager.getTag())?.id;
      // A tag is found again and again for as long as it is held there.
      if (id && id !== lastId && isWanted()) onTag(id);
      lastId = id;
      await nfcManager.restartTechnologyRequestIOS();
    }
  } catch (error) {
    const isClosed = error instanceof NfcError.UserCancel || error instanceof NfcError.Timeout;
    if (!isClosed && isWanted()) throw error;
  }
}

export const nfcReader = platformKind() === 'ios' ? iosReader : androidReader;
