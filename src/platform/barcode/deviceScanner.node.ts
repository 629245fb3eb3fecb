import { Listeners } from '../Listeners';

const listeners = new Listeners<string>();

/** For tests: the calls to the scanner. */
export const scannerCalls: ('initScanner' | 'cleanupScanner')[] = [];

/** For tests: the device's scanner reads a barcode. */
export function scanWithDevice(json: string): void {
  listeners.tell(json);
}

export const deviceScanner = {
  initScanner(): void {
    scannerCalls.push('initScanner');
  },

  cleanupScanner(): void {
    scannerCalls.push('cleanupScanner');
  },

  onBarcode(listener: (json: string) => void): () => void {
    return listeners.add(listener);
  },
};
