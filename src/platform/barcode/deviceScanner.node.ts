const listeners = new Set<(json: string) => void>();

/** For tests: what was asked of the scanner. */
export const scannerCalls: ('initScanner' | 'cleanupScanner')[] = [];

/** For tests: the device's scanner reads a barcode. */
export function scanWithDevice(json: string): void {
  for (const listener of [...listeners]) listener(json);
}

export const deviceScanner = {
  initScanner(): void {
    scannerCalls.push('initScanner');
  },

  cleanupScanner(): void {
    scannerCalls.push('cleanupScanner');
  },

  onBarcode(listener: (json: string) => void): () => void {
    listeners.add(listener);
    return () => listeners.delete(listener);
  },
};
