import { DeviceEventEmitter, NativeModules } from 'react-native';

interface ScannerModule {
  initScanner(): void;
  cleanupScanner(): void;
}

/** Present on builds for devices with a scanner of their own. */
const scannerModule = (): ScannerModule | undefined => NativeModules.zebraBarCodeReader;

/** The barcode scanner that some handheld devices have built in. */
export const deviceScanner = {
  initScanner(): void {
    scannerModule()?.initScanner();
  },

  cleanupScanner(): void {
    scannerModule()?.cleanupScanner();
  },

  /** Each barcode comes as a JSON text with `value` and `format`. */
  onBarcode(listener: (json: string) => void): () => void {
    const subscription = DeviceEventEmitter.addListener('barCodeReceiver', listener);
    return () => subscription.remove();
  },
};
