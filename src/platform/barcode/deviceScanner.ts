import { applicationId } from 'expo-application';
import { addListener, createIntentDatawedgeProfile, startScan, stopScan } from 'expo-zebra-scanner';
import { platformKind } from '../device/platformKind';

let hasProfile = false;
let isListening = false;

/** The built-in barcode scanner of some Android handhelds. Other devices never report a barcode. */
export const deviceScanner = {
  initScanner(): void {
    // A second start would report every barcode twice.
    if (platformKind() !== 'android' || isListening) return;
    if (!hasProfile && applicationId) {
      // Makes the device pass its barcodes to the app instead of typing them.
      createIntentDatawedgeProfile({ PROFILE_NAME: 'Corvanta', PACKAGE_NAME: applicationId });
      hasProfile = true;
    }
    startScan();
    isListening = true;
  },

  cleanupScanner(): void {
    if (!isListening) return;
    isListening = false;
    stopScan();
  },

  /** Calls the listener with a JSON text with the `value` and `format` of each barcode. */
  onBarcode(listener: (json: string) => void): () => void {
    const subscription = addListener(({ scanData, scanLabelType }) => {
      if (scanData) listener(JSON.stringify({ value: scanData, format: formatOf(scanLabelType) }));
    });
    return () => subscription.remove();
  },
};

/** For example, "LABEL-TYPE-GS1-DATABAR" becomes "GS1_DATABAR". */
const formatOf = (labelType: string | null) =>
  (labelType ?? '').replace('LABEL-TYPE-', '').replaceAll('-', '_');
