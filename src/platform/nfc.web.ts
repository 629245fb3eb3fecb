export const isNfcSupported = async (): Promise<boolean> => false;
