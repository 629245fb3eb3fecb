import nfcManager, { NfcError, NfcEvents, NfcTech, type TagEvent } from 'react-native-nfc-manager';
import { platformKind } from '../device/platformKind';
import type { NfcReader, TagReading } from './NfcReaderType';

/** The package keeps only one listener for each event. */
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

/** Settles when the last sheet is closed. Until then the system opens no other. */
let lastSheet: Promise<void> = Promise.resolve();
/** Milliseconds. Without the pause some iPhones open no sheet and never answer. */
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
 * Reads one tag after another until the driver or the app closes the system's sheet. On an iPhone the package's event
 * has only the content of a tag, so the id is read from the tag itself.
 */
async function readUntilClosed({ invitation, onTag }: TagReading, isWanted: () => boolean): Promise<void> {
  let lastId: string | undefined;
  try {
    // `Ndef` stands for tags of any kind here.
    await nfcManager.requestTechnology(NfcTech.Ndef, { alertMessage: invitation });
    while (isWanted()) {
      const id = (await nfcManager.getTag())?.id;
      // A tag is reported again and again while it is held to the phone.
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
