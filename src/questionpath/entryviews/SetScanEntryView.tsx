import { ScanData, type SetScanEntry } from 'questionpath';
import { useEffect, useEffectEvent, useMemo, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import { FullScreenLoader } from '../../core/screens/FullScreenLoader';
import type { AppDispatch } from '../../core/store/AppStore';
import type { RootState } from '../../core/store/RootState';
import { questionPathCreators } from '../actions/questionPathCreators';
import { setScanActions } from '../actions/setScanActions';
import type { ScanRecord } from '../state/setScanReducer';
import type { AnswerCallback, ChangeViewProps } from '../workflowTypes';
import { ProductScanList } from './productscan/ProductScanList';
import { productScanActions, type TakenBack } from './productscan/productScanActions';
import { ScanHeader } from './productscan/ScanHeader';
import { ScanMessage } from './productscan/ScanMessage';
import { sortScanRecords } from './productscan/sortScanRecords';
import { useAddedProduct } from './productscan/useAddedProduct';
import { SetScanDialog } from './SetScanDialog';
import { IdleCameraDialog } from './scanner/IdleCameraDialog';
import { ScannerCamera } from './scanner/ScannerCamera';
import { useDeviceBarcodes } from './scanner/useDeviceBarcodes';
import { useLoad } from './useLoad';

/** The products that the driver loads or delivers: he scans each one, or checks it off by hand. */
export function SetScanEntryView({ question, onChange, containerStyle }: ChangeViewProps<SetScanEntry>) {
  const dispatch = useDispatch<AppDispatch>();
  const message = useSelector(({ setScan }: RootState) => setScan.message);
  const hasError = useSelector(({ setScan }: RootState) => setScan.hasError);
  const showConfirm = useSelector(({ setScan }: RootState) => setScan.showConfirm);
  const showAlert = useSelector(({ setScan }: RootState) => setScan.showAlert);
  const scanConfig = useSelector(({ config }: RootState) => config.planning.scan.unplannedProduct);
  const [isCameraOpen, setIsCameraOpen] = useState(false);
  const [takenBack, setTakenBack] = useState<TakenBack>();
  const { isLoading, records } = useProducts();
  useCountAnswer(records, onChange);

  const reload = () => void dispatch(productScanActions.reload());
  useAddedProduct(reload);

  const clearMessage = () => {
    dispatch(setScanActions.clearMessage());
    setTakenBack(undefined);
  };
  const closeAlert = () => {
    dispatch(setScanActions.setAlertVisible(false));
    clearMessage();
  };
  const beginAnew = useEffectEvent(closeAlert);
  // biome-ignore lint/correctness/useExhaustiveDependencies: a message may speak of rules that hold no more
  useEffect(() => beginAnew(), [scanConfig]);

  const lastScanned = useRef('');
  useDeviceBarcodes((barcode) => {
    const isBusy = message !== '' && !showAlert;
    if (isBusy || isCameraOpen) return;
    lastScanned.current = barcode;
    setTakenBack(undefined);
    void dispatch(productScanActions.scan(barcode));
  });

  const showCamera = (isOpen: boolean) => {
    clearMessage();
    dispatch(questionPathCreators.setQPCameraVisible(isOpen));
    setIsCameraOpen(isOpen);
  };
  const toggle = (record: ScanRecord) => {
    clearMessage();
    setTakenBack(dispatch(productScanActions.toggle(record)));
  };
  const closeMessage = async (isUndone: boolean) => {
    clearMessage();
    if (takenBack && isUndone) await dispatch(productScanActions.bringBack(takenBack));
    reload();
  };

  if (isCameraOpen) {
    return (
      <ScannerCamera
        question={question}
        message={message}
        hasError={hasError}
        clearMessage={clearMessage}
        onBarcodeRead={(barcode, mode) => void dispatch(productScanActions.scan(barcode, mode))}
        handleManualBarcode={(barcode, mode) => void dispatch(productScanActions.scanTyped(barcode, mode))}
        onCompleteScan={() => showCamera(false)}
      />
    );
  }
  if (isLoading) return <FullScreenLoader />;
  const isAlert = showAlert && !showConfirm && message !== '';
  return (
    <View style={[styles.page, containerStyle]}>
      <ProductScanList
        records={records}
        header={
          <ScanHeader
            records={records}
            isNotAllowed={isAlert}
            onCloseAlert={closeAlert}
            onScan={() => showCamera(true)}
          />
        }
        onToggle={toggle}
      />
      <ScanMessage
        message={isAlert || showConfirm ? '' : message}
        takenBack={takenBack}
        onClose={(isUndone) => void closeMessage(isUndone)}
      />
      <SetScanDialog
        open={showConfirm && message !== ''}
        message={message}
        scanConfig={scanConfig}
        onAccept={() => void dispatch(productScanActions.scan(lastScanned.current, 'confirm'))}
        onClose={clearMessage}
        onDismiss={clearMessage}
      />
      <IdleCameraDialog onOpenCamera={() => showCamera(true)} />
    </View>
  );
}

function useProducts() {
  const dispatch = useDispatch<AppDispatch>();
  const barcodes = useSelector(({ setScan }: RootState) => setScan.barcodes);
  const load = async () => {
    try {
      await dispatch(productScanActions.load());
    } catch (error) {
      // Those of the last place must not be taken for these.
      dispatch(setScanActions.loadAllProducts([]));
      throw error;
    }
  };
  const isLoading =
    useLoad(load, () => dispatch(questionPathCreators.setIsEntryLoading(false))) === 'loading';
  const records = useMemo(() => sortScanRecords(isLoading ? [] : barcodes), [isLoading, barcodes]);
  return { isLoading, records };
}

/** The answer counts the products. It can be given at any time. */
function useCountAnswer(records: ReturnType<typeof sortScanRecords>, onChange: AnswerCallback) {
  const [toDo, added, done] = [records.toDo.length, records.added.length, records.done.length];
  const answer = useEffectEvent(onChange);
  useEffect(() => answer(new ScanData(toDo, added, done, false)), [toDo, added, done]);
}

const styles = StyleSheet.create({ page: { flex: 1 } });
