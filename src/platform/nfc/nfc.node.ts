/** Set by tests. */
export const nfcHardware = { isSupported: false };

export const isNfcSupported = async (): Promise<boolean> => nfcHardware.isSupported;
