/*
 * Shows the camera with its controls and passes on to the host what is read or typed. A reading
 * goes through `read`, which drops it while the scanner is done, typing or showing a result, and
 * otherwise closes the gate and calls `onBarcodeRead`. A single scan is then done and closes after
 * a short delay. A continuous scan goes on when the host's `message` is empty again, because that
 * opens the gate. The typed text is kept in the store, where accepting in the sheet and in the
 * dialog both find it.
 */
import { Button } from 'component-kit/basics/Button';
import { useTranslate } from 'component-kit/i18n/TranslateContext';
import { Alert } from 'component-kit/layout/Alert';
import { Card } from 'component-kit/layout/Card';
import { Snackbar } from 'component-kit/layout/Snackbar';
import { InstructionType } from 'questionpath';
import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useDispatch, useSelector, useStore } from 'react-redux';
import {
  BarcodeScanTypeConstantArray,
  ScanStatusAlertDuration,
} from '@/core/configuration/options/configurationOptions';
import { useBackKey } from '@/core/pages/useBackKey';
import type { RootState } from '@/core/store/storeTypes';
import { BarcodeCamera } from '@/platform/barcode/BarcodeCamera';
import type { BarcodeKind } from '@/platform/barcode/barcodeCameraTypes';
import { questionPathCreators } from '@/questionpath/actions/questionPathCreators';
import { setScanActions } from '@/questionpath/actions/setScanActions';
import { BarcodeScanState, barcodeScannerActions } from '@/questionpath/state/barcodeScannerActions';
import type { BarcodeScannerProps } from '@/questionpath/workflowTypes';
import { ScanCounterBar } from '../productscan/ScanCounters';
import { SetScanDialog } from '../productscan/SetScanDialog';
import { ManualBarcodeEntrySheet } from './ManualBarcodeEntrySheet';
import { ScanFrame } from './ScanFrame';
import { ScannerAppBar } from './ScannerAppBar';
import { buttonLook, LoadOrUnload, UnplannedBarcodeAlert } from './scannerParts';
import { useGate } from './useGate';

/** Milliseconds. A camera that stays open gets hot. */
const idleTime = 4 * 60_000;
/**
 * One constant array, so that the camera does not get a new list with each drawing.
 */
const nothingToRead: readonly string[] = [];
const ignore = () => undefined;

/**
 * Reads one barcode and closes, or reads one after the other until the driver closes it. The host gives the result of
 * each barcode in `message`, and the next one is read when the driver has seen that.
 */
export function BarcodeScanner({
  onCompleteScan,
  takePicture,
  cameraRef,
  onBarcodeRead,
  handleManualBarcode,
  continuousScan = false,
  message = '',
  exitOnSuccess = false,
  question,
  onChange,
  manualEntryTitle,
  showButtonGroup = false,
  clearMessage = ignore,
}: BarcodeScannerProps) {
  const t = useTranslate();
  const dispatch = useDispatch();
  const store = useStore<RootState>();
  const isProductScan = question?.instructionType === InstructionType.SetScan;
  const isTyping = useSelector(({ barcodeScanner }: RootState) => barcodeScanner.manualEntryVisible === true);
  const isSearching = useSelector(({ questionPath }: RootState) => questionPath.isSearchButton);
  // The flags of the set scan state count only for a product scan, so other questions show neither
  // the dialog nor the alert.
  const isConfirmNeeded = useSelector(({ setScan }: RootState) => isProductScan && setScan.showConfirm);
  const isNotAllowed = useSelector(({ setScan }: RootState) => isProductScan && setScan.showAlert);
  const scanConfig = useSelector(({ config }: RootState) => config.planning.scan.unplannedProduct);
  const [isTorchOn, setIsTorchOn] = useState(false);
  const [isCameraMissing, setIsCameraMissing] = useState(false);
  const [isDone, setIsDone] = useState(false);
  const lastRead = useRef('');
  const gate = useGate();

  // Takes no arguments, so nothing that a button or the back key passes reaches the host.
  const close = () => onCompleteScan();
  useBackKey(close);
  const restartIdleTimer = useIdleTimer(idleTime, () => {
    // The flag outlives this component and opens the idle dialog after the scanner is gone.
    dispatch(questionPathCreators.setQPCameraTimeOut(true));
    close();
  });

  // The message is shown in one place only: below the typed text, in the dialog, in the alert or at the bottom.
  const hasMessage = continuousScan && message !== '' && !isTyping;
  // The question goes before the alert: with both flags set, only the dialog is shown.
  const isAsking = hasMessage && isConfirmNeeded;
  const isAlert = hasMessage && isNotAllowed && !isAsking;

  const begin = useEffectEvent(() => {
    dispatch(barcodeScannerActions.updateScannerState(BarcodeScanState.idle));
    dispatch(barcodeScannerActions.setManualEntryValue(''));
    if (cameraRef) takePicture();
  });
  // Runs when the scanner goes away, by whatever path. Without it the next scanner could start
  // with an open sheet or an old message.
  const end = useEffectEvent(() => {
    dispatch(questionPathCreators.setQPCameraVisible(false));
    dispatch(barcodeScannerActions.setManualEntryVisible(false));
    clearMessage();
  });
  useEffect(() => {
    begin();
    return () => end();
  }, []);

  const closeSoon = useEffectEvent(close);
  useEffect(() => {
    // Nothing sets `isDone` back, so the delay runs once. A host that removes the scanner earlier
    // also stops the timer.
    if (!isDone) return undefined;
    const timer = setTimeout(() => closeSoon(), ScanStatusAlertDuration.success);
    return () => clearTimeout(timer);
  }, [isDone]);

  const exit = useEffectEvent(() => {
    // A pallet scan closes at once, without the delay that shows the success.
    if (question?.instructionType === InstructionType.SetPallet) return close();
    dispatch(barcodeScannerActions.updateScannerState(BarcodeScanState.ended));
    setIsDone(true);
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: the end of a search counts as a success too
  useEffect(() => {
    // Effects run in the order they are written, so a scanner that starts with `exitOnSuccess` is
    // first set to idle by `begin` and then to ended here.
    if (exitOnSuccess) exit();
  }, [exitOnSuccess, isSearching]);

  const readOn = useEffectEvent(gate.open);
  useEffect(() => {
    // Runs when the message changes, so the gate opens as the result of the last barcode
    // disappears, whether by time or by the driver.
    if (message === '') readOn();
  }, [message]);

  const complete = (barcode: string) => {
    // Single scans only. From the next drawing on, `read` drops whatever the camera still reports.
    setIsDone(true);
    onBarcodeRead(barcode);
  };
  const read = (kind: BarcodeKind | undefined, data: string) => {
    if (isDone || isTyping) return;
    // An alert does not stop the scan: another barcode opens the gate for itself and replaces the
    // alert. Any other message makes the camera wait.
    if (isAlert) {
      // The camera still sees the barcode that the alert is about.
      if (data === lastRead.current) return;
      gate.open();
    } else if (hasMessage) return;
    // Read at the moment of the scan, so a change of the configuration needs no redraw. Without a
    // `kind`, the text alone decides.
    const { unSupportedBarcodeTypes } = store.getState().config.general;
    const isReadable = data.trim() !== '' && !(kind && unSupportedBarcodeTypes.includes(kind));
    // A readable barcode must close the gate itself, which fails if an earlier one has done so.
    // This works even between two reports without a redraw, when the state here is still old. An
    // unreadable one only looks at the gate and leaves it open for the next barcode.
    if (isReadable ? !gate.close() : gate.isClosed) return;
    // Comes before the check below, so a QR code that is not supported also keeps the camera open
    // for another four minutes.
    restartIdleTimer();
    if (!isReadable) return;
    dispatch(barcodeScannerActions.updateScannerState(BarcodeScanState.scanning));
    if (!continuousScan) return complete(data);
    // Kept for the alert, which ignores this barcode, and for the dialog, which confirms it.
    lastRead.current = data;
    // Otherwise the dialog would add a barcode that was typed before.
    dispatch(barcodeScannerActions.setManualEntryValue(''));
    onBarcodeRead(data);
  };

  const getTyped = () => store.getState().barcodeScanner.manualBarcodeValue ?? '';
  const startTyping = () => {
    if (continuousScan) {
      // An old result would otherwise stand below the new text.
      clearMessage();
      dispatch(barcodeScannerActions.updateScannerState(BarcodeScanState.ManualEntry));
    }
    dispatch(barcodeScannerActions.setManualEntryValue(''));
    dispatch(barcodeScannerActions.setManualEntryVisible(true));
  };
  const stopTyping = () => {
    dispatch(barcodeScannerActions.setManualEntryVisible(false));
    // With the sheet closed, `hasMessage` would show a refusal of the typed text again at the
    // bottom or in the dialog.
    clearMessage();
  };
  const acceptTyped = () => {
    // The sheet stays open here, so that the host can refuse the text and the driver can correct
    // it.
    if (continuousScan) return handleManualBarcode(getTyped(), isProductScan ? 'validateError' : undefined);
    // A single scan takes the text as it would take a reading, and closes with the same delay.
    dispatch(barcodeScannerActions.setManualEntryVisible(false));
    complete(getTyped());
  };

  // During an alert the camera keeps reading although the gate is closed; `read` sorts out the
  // repeated barcode.
  const isReading = !isDone && !isTyping && (isAlert || !(gate.isClosed || hasMessage));
  const title = manualEntryTitle ?? t('questionPath.scanTypographies.scanButton', 'Scan');
  return (
    <View style={styles.page} testID="barcodeScanner">
      {!isDone && (
        <ScannerAppBar
          title={continuousScan ? title : undefined}
          isTorchOn={isTorchOn}
          onTorch={() => setIsTorchOn(!isTorchOn)}
          onBack={close}
        />
      )}
      <BarcodeCamera
        ref={cameraRef}
        kinds={isReading ? BarcodeScanTypeConstantArray : nothingToRead}
        torch={isTorchOn}
        onRead={read}
        onError={() => setIsCameraMissing(true)}
        style={styles.camera}
      >
        {(!isCameraMissing || isDone) && (
          <ScanFrame isDone={isDone} hasCheckMark={isDone && !continuousScan} />
        )}
        <View style={styles.notices}>
          {isCameraMissing && (
            <Alert
              type="error"
              title={t('planningPage.workflow.barcode.noCamera', 'The camera cannot be used')}
              message={t(
                'planningPage.workflow.barcode.noCameraAdvice',
                'Allow the camera in the settings of your device, or enter the barcode manually.',
              )}
            />
          )}
          {isAlert && (
            <UnplannedBarcodeAlert
              onClose={() => {
                // `isAlert` depends on both the flag and the message. Clearing the message also
                // opens the gate, so the same barcode can raise the alert again.
                dispatch(setScanActions.setAlertVisible(false));
                clearMessage();
              }}
            />
          )}
        </View>
        {isProductScan && (
          <Card containerStyle={styles.counters}>
            <ScanCounterBar />
          </Card>
        )}
        <Snackbar
          open={hasMessage && !isAsking && !isAlert}
          message={message}
          autoHideDuration={ScanStatusAlertDuration.success}
          onClose={clearMessage}
          containerStyle={styles.message}
        />
      </BarcodeCamera>
      {!isDone && !isSearching && (
        <View style={styles.footer}>
          {showButtonGroup && <LoadOrUnload labels={['Load', 'Unload']} />}
          <Button
            {...buttonLook}
            width={undefined}
            variant={isCameraMissing ? 'contained' : 'outlined'}
            testID="enterManually"
            containerStyle={styles.typing}
            onPress={startTyping}
          >
            {t('planningPage.workflow.barcode.enterManually', 'Enter manually')}
          </Button>
        </View>
      )}
      <SetScanDialog
        open={isAsking}
        message={message}
        scanConfig={scanConfig}
        onAccept={() => onBarcodeRead(getTyped() || lastRead.current, 'confirm')}
        onClose={clearMessage}
        onDismiss={clearMessage}
      />
      <ManualBarcodeEntrySheet
        open={isTyping}
        question={question}
        dialogTitle={manualEntryTitle}
        showButtonGroup={showButtonGroup}
        onChange={onChange}
        onAccept={acceptTyped}
        onClose={stopTyping}
      />
    </View>
  );
}

/** Calls `onIdle` after `duration` milliseconds. The returned function starts the time anew. */
function useIdleTimer(duration: number, onIdle: () => void): () => void {
  // The count has no meaning of its own. A new value makes the effect clear the old timer and
  // start another.
  const [restarts, setRestarts] = useState(0);
  // Calls the latest `onIdle`, so a new callback with each drawing does not restart the time.
  const end = useEffectEvent(onIdle);
  // biome-ignore lint/correctness/useExhaustiveDependencies: each restart counts from its own moment
  useEffect(() => {
    const timer = setTimeout(() => end(), duration);
    return () => clearTimeout(timer);
  }, [duration, restarts]);
  return () => setRestarts((count) => count + 1);
}

const styles = StyleSheet.create({
  // The picture keeps a usable size between the other fields of a scrolling page.
  page: { flex: 1, minHeight: 360 },
  camera: { flex: 1 },
  notices: { position: 'absolute', top: 8, left: 8, right: 8, gap: 8 },
  // Above the message at the bottom.
  counters: {
    position: 'absolute',
    bottom: 88,
    alignSelf: 'center',
    paddingVertical: 8,
    paddingHorizontal: 24,
  },
  message: { bottom: 0 },
  footer: { gap: 16, padding: 16 },
  // On a tablet, no wider than a thumb can reach.
  typing: { alignSelf: 'center', width: '100%', maxWidth: 480 },
});
