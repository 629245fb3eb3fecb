import { Listeners } from '../Listeners';
import type { NfcReader } from './NfcReaderType';

type EventName = 'state' | 'tag' | 'sessionEnd';

const listeners: Record<EventName, Listeners<string>> = {
  state: new Listeners(),
  tag: new Listeners(),
  sessionEnd: new Listeners(),
};

/** For tests: whether NFC is on, whether tags are taken, and how often its settings were opened. */
export const nfcDevice = { isEnabled: true, takesTags: false, openedSettings: 0 };

/** For tests: a tag is held to the device, NFC is switched on or off, or the reading ends. */
export function sendNfcEvent(name: EventName, tagId = ''): void {
  listeners[name].tell(tagId);
}

function listen(name: EventName, listener: (data: string) => void): () => void {
  return listeners[name].add(listener);
}

export const nfcReader: NfcReader = {
  async start() {},
  isEnabled: async () => nfcDevice.isEnabled,
  onStateChanged: (listener) => listen('state', listener),
  onTag: (listener) => listen('tag', listener),
  onSessionEnd: (listener) => listen('sessionEnd', listener),
  async registerTagEvent() {
    nfcDevice.takesTags = true;
  },
  async unregisterTagEvent() {
    nfcDevice.takesTags = false;
  },
  async openSettings() {
    nfcDevice.openedSettings += 1;
  },
};
