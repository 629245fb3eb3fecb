/** The state of the simulated reader, from the page's storage. Null without one. */
export const nfcState = (): string | null => localStorage.getItem('corvanta-nfc');

export const isNfcSupported = async (): Promise<boolean> => nfcState() !== null;
