import type { NfcReader } from './NfcReaderType';
import { nfcState } from './nfc.web';

function listen(name: string, listener: (event: Event) => void): () => void {
  window.addEventListener(name, listener);
  return () => window.removeEventListener(name, listener);
}

/**
 * A browser has no reader. `localStorage['corvanta-nfc'] = 'on'` (or 'off') simulates one; then `dispatchEvent(new
 * CustomEvent('nfcTag', { detail: '04A2F1' }))` holds a tag to it.
 */
export const nfcReader: NfcReader = {
  hasSheet: false,
  async start() {},
  isEnabled: async () => nfcState() === 'on',
  onStateChanged: (listener) => listen('nfcState', listener),
  readTags: ({ onTag }) => listen('nfcTag', (event) => onTag((event as CustomEvent<string>).detail)),
  async openSettings() {
    localStorage.setItem('corvanta-nfc', 'on');
    window.dispatchEvent(new Event('nfcState'));
  },
};
