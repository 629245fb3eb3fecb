import nfcManager, { NfcEvents, type TagEvent } from 'react-native-nfc-manager';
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

export const nfcReader: NfcReader = {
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
