import nfcManager, { NfcError, NfcEvents, NfcTech, type TagEvent } from 'react-native-nfc-manager';
import { platformKind } from '../device/platformKind';
import { Listeners } from '../Listeners';
import type { NfcReader } from './NfcReaderType';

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
  start: () => nfcManager.start(),
  isEnabled: () => nfcManager.isEnabled(),
  onStateChanged: (listener) => listen(NfcEvents.StateChanged, listener),
  onTag: (listener) => listen(NfcEvents.DiscoverTag, ({ id }: TagEvent) => id && listener(id)),
  onSessionEnd: (listener) => listen(NfcEvents.SessionClosed, listener),
  registerTagEvent: () => nfcManager.registerTagEvent(),
  unregisterTagEvent: () => nfcManager.unregisterTagEvent(),
  async openSettings() {
    await nfcManager.goToNfcSetting();
  },
};

const tagListeners = new Listeners<string>();

/** The event of an iPhone has a tag's content and not its id. That is told only to who asks for the tag itself. */
const iosReader: NfcReader = {
  ...androidReader,
  onTag(listener) {
    return tagListeners.add(listener);
  },
  registerTagEvent: readUntilClosed,
  unregisterTagEvent: () => nfcManager.cancelTechnologyRequest(),
};

/** Tag after tag, until the driver or the app closes the system's sheet. */
async function readUntilClosed(): Promise<void> {
  let lastId: string | undefined;
  try {
    // This kind stands for a tag of any kind.
    await nfcManager.requestTechnology(NfcTech.Ndef);
    while (tagListeners.size > 0) {
      const id = (await nfcManager.getTag())?.id;
      // A tag is found again and again for as long as it is held there.
      if (id && id !== lastId) tagListeners.tell(id);
      lastId = id;
      await nfcManager.restartTechnologyRequestIOS();
    }
  } catch (error) {
    if (!(error instanceof NfcError.UserCancel)) throw error;
  }
}

export const nfcReader = platformKind() === 'ios' ? iosReader : androidReader;
