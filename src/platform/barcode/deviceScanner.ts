import { applicationId } from 'expo-application';
import { addListener, createIntentDatawedgeProfile, startScan, stopScan } from 'expo-zebra-scanner';
import { platformKind } from '../device/platformKind';

let hasProfile = false;
let isListening = false;

/** The barcode scanner that some Android handhelds have built in. Other devices never report a barcode. */
export const deviceScanner = {
  initScanner(): void {
    // Started twice, it would bring every barcode twice.
    if (platformKind() !== 'android' || isListening) return;
    if (!hasProfile && applicationId) {
      // Has the device hand its barcodes to the app, in place of typing them.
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

  /** Each barcode comes as a JSON text with `value` and `format`. */
  onBarcode(listener: (json: string) => void): () => void {
    const subscription = addListener(({ scanData, scanLabelType }) => {
      if (scanData) listener(JSON.stringify({ value: scanData, format: formatOf(scanLabelType) }));
    });
    return () => subscription.remove();
  },
};

/** "LABEL-TYPE-GS1-DATABAR" is "GS1_DATABAR". */
const formatOf = (labelType: string | null) =>
  (labelType ?? '').replace('LABEL-TYPE-', '').replaceAll('-', '_');
