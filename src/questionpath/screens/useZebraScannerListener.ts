import { useEffect } from 'react';
import { useSelector, useStore } from 'react-redux';
import type { BarcodeScanTypeName } from '@/core/configuration/options/configurationOptions';
import { appConstants } from '@/core/constants/appConstants';
import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import type { RootState } from '@/core/store/storeTypes';
import { deviceScanner } from '@/platform/barcode/deviceScanner';
import { deviceInfo } from '@/platform/device/deviceInfo';
import { barcodeScannerActions } from '../state/barcodeScannerActions';

/** Whether the device has a barcode scanner built in. */
export const isScannerDevice = (): boolean =>
  (appConstants.zebraDevices as readonly string[]).includes(deviceInfo.model);

/** The names of barcode kinds as the device scanner reports them, with those of the configuration. */
const kindNames: ReadonlyMap<string, BarcodeScanTypeName> = new Map([
  ['UPCE0', 'UPC_E'],
  ['UPCA', 'UPC_A'],
  ['CODE39', 'CODE_39'],
  ['CODE128', 'CODE_128'],
  ['PDF417', 'PDF_417'],
  ['QRCODE', 'QR_CODE'],
  ['EAN8', 'EAN_8'],
  ['EAN13', 'EAN_13'],
  ['DATAMATRIX', 'DATA_MATRIX'],
  ['AZTEC', 'AZTEC'],
  ['GS1_DATABAR', 'RSS_14'],
  ['CODABAR', 'CODEBAR'],
]);

/** While a question path is on screen, barcodes of the device's own scanner go into the `barcodeScanner` slice. */
export function useZebraScannerListener(): '' {
  const store = useStore<RootState>();
  const option = useSelector(({ config }: RootState) => config.general.scannerZebraOrMoto);

  useEffect(() => {
    if (option !== 'Available') return;
    const unsupportedKinds = store.getState().config.general.unSupportedBarcodeTypes;
    deviceScanner.initScanner();
    const stop = deviceScanner.onBarcode((json) => {
      const scanned = readBarcode(json);
      const kind = scanned && kindNames.get(scanned.format);
      if (!scanned || (kind && unsupportedKinds.includes(kind))) return;
      // Emptied first, so that the same barcode counts as a new one.
      store.dispatch(barcodeScannerActions.updateZebrabarcodeValue());
      store.dispatch(barcodeScannerActions.updateZebrabarcodeValue(scanned.value));
    });
    return () => {
      stop();
      if (isScannerDevice()) deviceScanner.cleanupScanner();
    };
  }, [option, store]);

  return '';
}

function readBarcode(json: string): { value: string; format: string } | undefined {
  try {
    const { value = '', format = '' } = JSON.parse(json);
    return { value: String(value), format: String(format) };
  } catch (error) {
    logger.warn(LogFeatures.QUESTIONPATH, 'useZebraScannerListener | unreadable barcode event: ', error);
    return undefined;
  }
}
