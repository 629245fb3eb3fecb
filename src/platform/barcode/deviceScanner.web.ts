/**
 * A browser has no such scanner. `dispatchEvent(new CustomEvent('barCodeReceiver', { detail:
 * '{"value":"4711","format":"QRCODE"}' }))` simulates a scan.
 */
export const deviceScanner = {
  initScanner(): void {},

  cleanupScanner(): void {},

  onBarcode(listener: (json: string) => void): () => void {
    const receive = (event: Event) => listener((event as CustomEvent<string>).detail);
    window.addEventListener('barCodeReceiver', receive);
    return () => window.removeEventListener('barCodeReceiver', receive);
  },
};
