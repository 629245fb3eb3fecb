/** What the page's storage says of a reader that a test plays: absent for none. */
export const nfcState = (): string | null => localStorage.getItem('corvanta-nfc');

export const isNfcSupported = async (): Promise<boolean> => nfcState() !== null;
