import { Listeners } from '../Listeners';
import type { NfcReader, TagReading } from './NfcReaderType';

const stateListeners = new Listeners();

/** For tests: whether NFC is on, how often its settings were opened, and the readings that a tag is reported to. */
export const nfcDevice: {
  isEnabled: boolean;
  hasSheet: boolean;
  openedSettings: number;
  readings: TagReading[];
} = { isEnabled: true, hasSheet: false, openedSettings: 0, readings: [] };

/** For tests: the driver holds a tag to the device. */
export function holdTag(tagId: string): void {
  for (const { onTag } of nfcDevice.readings) onTag(tagId);
}

/** For tests: the driver switches NFC on or off. */
export function setNfcEnabled(isEnabled: boolean): void {
  nfcDevice.isEnabled = isEnabled;
  stateListeners.tell();
}

export const nfcReader: NfcReader = {
  get hasSheet() {
    return nfcDevice.hasSheet;
  },
  async start() {},
  isEnabled: async () => nfcDevice.isEnabled,
  onStateChanged: (listener) => stateListeners.add(listener),
  readTags(reading) {
    nfcDevice.readings.push(reading);
    return () => nfcDevice.readings.splice(nfcDevice.readings.indexOf(reading), 1);
  },
  async openSettings() {
    nfcDevice.openedSettings += 1;
  },
};
