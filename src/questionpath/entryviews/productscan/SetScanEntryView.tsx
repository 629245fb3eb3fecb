import { Button } from 'component-kit/basics/Button';
import { Divider } from 'component-kit/basics/Divider';
import { Typography } from 'component-kit/basics/Typography';
import { useTranslate } from 'component-kit/i18n/TranslateContext';
import { Icon } from 'component-kit/icons/Icon';
import { Snackbar } from 'component-kit/layout/Snackbar';
import { type EntryData, ProductScanType, ScanData, type SetScanEntry } from 'questionpath';
import { useEffect, useEffectEvent, useMemo, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import { FullScreenLoader } from '@/core/screens/FullScreenLoader';
import type { AppDispatch, RootState } from '@/core/store/storeTypes';
import { questionPathCreators } from '@/questionpath/actions/questionPathCreators';
import { setScanActions } from '@/questionpath/actions/setScanActions';
import type { ScanRecord } from '@/questionpath/state/setScanReducer';
import type { AnswerCallback, ChangeViewProps } from '@/questionpath/workflowTypes';
import { IdleCameraDialog } from '../scanner/IdleCameraDialog';
import { ScannerCamera, useDeviceBarcodes } from '../scanner/ScannerCamera';
import { buttonLook, UnplannedBarcodeAlert } from '../scanner/scannerParts';
import { type LoadState, useLoad } from '../useLoad';
import { ProductScanList } from './ProductScanList';
import { productScanActions, type TakenBack } from './productScanActions';
import { ScanCounters } from './ScanCounters';
import { SetScanDialog } from './SetScanDialog';
import { recordProductScan, type SortedScanRecords, sortScanRecords } from './scanRecords';

/** The products that the driver loads or delivers. He scans each one, or checks it off by hand. */
export function SetScanEntryView({
  question,
  lastAnswer,
  onChange,
  containerStyle,
}: ChangeViewProps<SetScanEntry>) {
  const dispatch = useDispatch<AppDispatch>();
  const message = useSelector(({ setScan }: RootState) => setScan.message);
  const hasError = useSelector(({ setScan }: RootState) => setScan.hasError);
  const showConfirm = useSelector(({ setScan }: RootState) => setScan.showConfirm);
  const showAlert = useSelector(({ setScan }: RootState) => setScan.showAlert);
  const scanConfig = useSelector(({ config }: RootState) => config.planning.scan.unplannedProduct);
  const [isCameraOpen, setIsCameraOpen] = useState(false);
  const [takenBack, setTakenBack] = useState<TakenBack>();
  const { loadState, records } = useProducts();
  const isLoading = loadState === 'loading';
  useCountAnswer(records, loadState, lastAnswer, onChange);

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
  // biome-ignore lint/correctness/useExhaustiveDependencies: the message may be about a changed rule
  useEffect(() => beginAnew(), [scanConfig]);

  const lastScanned = useRef('');
  useDeviceBarcodes((barcode) => {
    // A driver scans faster than he reads: only a question has to be answered before the next barcode.
    if (showConfirm || isCameraOpen) return;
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
      // The state may still hold the products of the last place.
      if (isLoading) dispatch(setScanActions.loadAllProducts([]));
      throw error;
    }
  };
  const planning = useSelector(({ planning }: RootState) => planning.planningData);
  const loadState = useLoad(load, () => dispatch(questionPathCreators.setIsEntryLoading(false)), planning);
  const isLoading = loadState === 'loading';
  const records = useMemo(() => sortScanRecords(isLoading ? [] : barcodes), [isLoading, barcodes]);
  return { loadState, records };
}

/** Keeps the answer up to date with the counted products, so that the driver can go on at any time. */
function useCountAnswer(
  records: SortedScanRecords,
  loadState: LoadState,
  lastAnswer: EntryData | undefined,
  onChange: AnswerCallback,
) {
  const [toDo, added, done] = [records.toDo.length, records.added.length, records.done.length];
  const answer = useEffectEvent(() => {
    if (loadState === 'loading') return;
    // Without the list there is nothing to count, and his last answer stands.
    const isUnknown = loadState === 'failed' && toDo + added + done === 0;
    onChange((isUnknown && lastAnswer) || new ScanData(toDo, added, done, false));
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: another count is another answer
  useEffect(() => answer(), [toDo, added, done, loadState]);
}

/** Reports a product that the driver has added as soon as the planning has stored it, also without network. */
function useAddedProduct(onAdded: () => void): void {
  const dispatch = useDispatch<AppDispatch>();
  const item = useSelector(({ setScan }: RootState) => setScan.unPlannedItem);
  const before = useRef(item);
  const record = useEffectEvent(() => {
    if (!item?.PlanningId) return;
    dispatch(recordProductScan(item.PlanningId, String(item.Displaytext ?? ''), ProductScanType.New));
    onAdded();
  });
  useEffect(() => {
    if (before.current === item) return;
    before.current = item;
    record();
  }, [item]);
}

interface ScanHeaderProps {
  records: SortedScanRecords;
  /** The last barcode is not planned, and the company allows no others. */
  isNotAllowed: boolean;
  onCloseAlert: () => void;
  onScan: () => void;
}

function ScanHeader({ records, isNotAllowed, onCloseAlert, onScan }: ScanHeaderProps) {
  const t = useTranslate();
  return (
    <View style={styles.header}>
      {isNotAllowed && <UnplannedBarcodeAlert onClose={onCloseAlert} />}
      <Typography variant="h6">{t('questionPath.scanTypographies.scanProducts', 'Scan products')}</Typography>
      <View style={styles.line}>
        <ScanCounters {...records} />
        <Button
          {...buttonLook}
          variant="outlined"
          testID="openScanner"
          containerStyle={styles.button}
          startIcon={<Icon type="icomoon">scan-document</Icon>}
          onPress={onScan}
        >
          {t('questionPath.scanTypographies.scanButton', 'Scan')}
        </Button>
      </View>
      <Divider variant="dashed" />
    </View>
  );
}

interface ScanMessageProps {
  /** The result of the last scan. Empty when there is nothing to say. */
  message: string;
  /** Shown in place of the message. */
  takenBack?: TakenBack;
  onClose: (isUndone: boolean) => void;
}

function ScanMessage({ message, takenBack, onClose }: ScanMessageProps) {
  const t = useTranslate();
  const describe = ({ type, barcode }: TakenBack) =>
    type === 'completed'
      ? t('planningPage.workflow.setScanEntry.completed', '{{message}} is to do again', { message: barcode })
      : t('planningPage.workflow.setScanEntry.incomplete', '{{message}} is removed', { message: barcode });
  return (
    <Snackbar
      // Each message is shown for its full time.
      key={takenBack?.planningId ?? message}
      open={takenBack !== undefined || message !== ''}
      message={takenBack ? describe(takenBack) : message}
      action={takenBack && t('questionPath.nfcEntry.undo', 'Undo')}
      onClose={({ reason }) => onClose(reason === 'actionclick')}
      containerStyle={styles.message}
    />
  );
}

const styles = StyleSheet.create({
  page: { flex: 1 },
  message: { bottom: 0 },
  header: { gap: 8, paddingTop: 8 },
  line: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', columnGap: 16, rowGap: 8 },
  // At the end of the line, also when the button has a line to itself.
  button: { marginStart: 'auto' },
});
