/*
 * Drives the scanner through a fake camera and a real store, with a fake clock in place of
 * waiting. `Host` feeds the message of the store back into the scanner, so a barcode that is
 * dispatched comes back as a text on the screen. In single scans the callbacks only record their
 * calls; in continuous scans `onBarcodeRead` also dispatches, which closes that circle. The
 * helpers wrap readings and time in `act`, so each one is drawn before the next line looks at the
 * screen.
 */
import { act, cleanup, fireEvent, screen } from '@testing-library/react';
import { AlphaNumericEntry, type Entry, SetScanEntry } from 'questionpath';
import { useSelector } from 'react-redux';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { getConfigs } from '@/core/configuration/options/configurationOptions';
import { renderInApp } from '@/core/screens/testing/renderInApp';
import type { AppStore, RootState } from '@/core/store/storeTypes';
import { resetStore } from '@/core/store/testing/resetStore';
import { setSlices } from '@/core/store/testing/setSlices';
import { shownCamera } from '@/platform/barcode/BarcodeCamera.node';
import { questionPathCreators } from '@/questionpath/actions/questionPathCreators';
import { setScanActions } from '@/questionpath/actions/setScanActions';
import type { BarcodeScannerProps } from '@/questionpath/workflowTypes';
import { BarcodeScanner } from './BarcodeScanner';

let store: AppStore;
const onBarcodeRead = vi.fn();
const onCompleteScan = vi.fn();
const handleManualBarcode = vi.fn();

beforeEach(() => {
  vi.useFakeTimers();
  store = resetStore();
  // The spies are shared by all tests. `mockReset` also drops the implementation that
  // `showContinuous` sets, which would otherwise dispatch in a later single scan.
  for (const spy of [onBarcodeRead, onCompleteScan, handleManualBarcode]) spy.mockReset();
});
afterEach(() => {
  // Unmounting comes first, so the scanner clears its timers while the fake clock that made them
  // is still in place.
  cleanup();
  vi.useRealTimers();
});

function Host(props: Partial<BarcodeScannerProps> & { question: Entry }) {
  const message = useSelector(({ setScan }: RootState) => setScan.message);
  return (
    <BarcodeScanner
      message={message}
      clearMessage={() => store.dispatch(setScanActions.clearMessage())}
      takePicture={vi.fn()}
      {...{ onBarcodeRead, onCompleteScan, handleManualBarcode }}
      {...props}
    />
  );
}

const showSingle = () => renderInApp(store, <Host question={new AlphaNumericEntry(1)} />);
/** Shows a product scan. Every barcode goes to the store, under the rule of the configuration. */
const showContinuous = (unplannedProduct = 'AllowedAfterConfirmation') => {
  // Only the barcode is handed on. A second argument such as 'confirm' is recorded by the spy but
  // does not reach the store.
  onBarcodeRead.mockImplementation((barcode) =>
    store.dispatch(questionPathCreators.addScanData(barcode, getConfigs(unplannedProduct))),
  );
  renderInApp(store, <Host question={new SetScanEntry(1)} continuousScan />);
};
/**
 * Looks up the props at each call, so it uses the handler of the latest drawing and not one with
 * old state.
 */
const read = (data: string, kind: 'EAN_13' | 'QR_CODE' = 'EAN_13') =>
  act(() => shownCamera.props?.onRead(kind, data));
const pass = (milliseconds: number) => act(() => vi.advanceTimersByTime(milliseconds));
const press = (testID: string) => fireEvent.click(screen.getByTestId(testID));
const type = (text: string) =>
  fireEvent.change(screen.getByTestId('manualBarcodeField'), { target: { value: text } });
const addButton = () => screen.getByTestId('dialogActionButton');

it('reads one barcode, shows that it has it and closes', () => {
  showSingle();
  act(() => {
    // Two reports of the camera before anything is drawn.
    shownCamera.props?.onRead('EAN_13', '4711');
    // `isDone` is still false in this handler, so only the gate can stop the second report.
    shownCamera.props?.onRead('EAN_13', '4711');
  });
  // This one comes after the redraw and is stopped by `isDone`.
  read('4712');
  expect(onBarcodeRead.mock.calls).toEqual([['4711']]);
  expect(screen.getByTestId('scanDone')).toBeTruthy();
  // The delay is 3000 milliseconds: nothing at 2999, closed one later.
  pass(2999);
  expect(onCompleteScan).not.toHaveBeenCalled();
  pass(1);
  expect(onCompleteScan).toHaveBeenCalledOnce();
  // Closing after a success must not look like a closing for idleness, which would open the idle
  // dialog.
  expect(store.getState().questionPath.isQPCameraTimeOut).toBe(false);
});

it('takes a typed barcode in place of one that the camera cannot read', () => {
  showSingle();
  press('enterManually');
  // Nothing is typed yet, so accepting must not report an empty barcode.
  press('dialogActionButton');
  expect(onBarcodeRead).not.toHaveBeenCalled();
  read('in sight while the driver types');
  type('4713');
  press('dialogActionButton');
  expect(onBarcodeRead.mock.calls).toEqual([['4713']]);
  expect(screen.queryByTestId('manualBarcodeSheet')).toBeNull();
});

it('closes a camera that reads nothing for four minutes', () => {
  const { general } = store.getState().config;
  // The other general settings are spread in, because the scanner reads this slice too.
  setSlices(store, { config: { general: { ...general, unSupportedBarcodeTypes: ['QR_CODE'] } } });
  showSingle();
  pass(200_000);
  // A kind that is not supported is never reported, but it shows that the camera is in use and
  // starts the four minutes anew.
  read('4711', 'QR_CODE');
  pass(200_000);
  expect(onBarcodeRead).not.toHaveBeenCalled();
  expect(onCompleteScan).not.toHaveBeenCalled();
  // 200,000 and 40,000 make the 240,000 milliseconds since the last reading, although 440,000 have
  // passed since the start.
  pass(40_000);
  expect(onCompleteScan).toHaveBeenCalledOnce();
  expect(store.getState().questionPath.isQPCameraTimeOut).toBe(true);
});

it('reads the next barcode when the driver has seen what came of the last one', () => {
  store.dispatch(setScanActions.loadAllProducts([{ barcode: 'A', isPlanned: true }]));
  showContinuous();
  read('A');
  expect(screen.getByText('Barcode A is scanned')).toBeTruthy();
  // With an empty list of kinds the camera has nothing to look for while the message stands.
  expect(shownCamera.props?.kinds).toEqual([]);
  read('A');
  expect(onBarcodeRead).toHaveBeenCalledOnce();
  // Longer than the 3000 milliseconds that the message stays. Clearing it opens the gate for the
  // same barcode.
  pass(4000);
  expect(screen.queryByText('Barcode A is scanned')).toBeNull();
  read('A');
  expect(screen.getByText('Barcode A is already scanned')).toBeTruthy();
});

it('asks about the barcode that was read last, not about one typed before', () => {
  showContinuous();
  press('enterManually');
  type('typed');
  press('dialogActionButton');
  // The spy does nothing with the text, so 'typed' stays in the store after the sheet is closed.
  // That is the leftover that must not be confirmed below.
  expect(handleManualBarcode.mock.calls).toEqual([['typed', 'validateError']]);
  press('dialogTitleCloseButton');

  read('B');
  expect(screen.getByText('Barcode B is not planned. Do you want to add it?')).toBeTruthy();
  press('dialogActionButton');
  expect(onBarcodeRead).toHaveBeenLastCalledWith('B', 'confirm');
  // The dialog is still open, since the confirmation did not reach the store.
  press('dialogAltActionButton');
  expect(screen.queryByTestId('setScanDialog')).toBeNull();
  read('C');
  expect(onBarcodeRead).toHaveBeenLastCalledWith('C');
});

it('goes on reading other barcodes behind the alert about one that is not allowed', () => {
  store.dispatch(setScanActions.loadAllProducts([{ barcode: 'A', isPlanned: true }]));
  showContinuous('NotAllowedWithoutConfirmation');
  read('X');
  // The same barcode as in the alert is ignored, so the count stays at one.
  read('X');
  expect(onBarcodeRead).toHaveBeenCalledOnce();
  expect(screen.getByText('Adding unplanned barcode is not allowed')).toBeTruthy();
  // Another barcode passes although the alert has not been closed.
  read('A');
  expect(screen.getByText('Barcode A is scanned')).toBeTruthy();
  expect(screen.queryByRole('alert')).toBeNull();
  pass(4000);

  read('X');
  press('alertCloseButton');
  expect(store.getState().setScan).toMatchObject({ showAlert: false, message: '' });
  // Once the alert is closed by hand, the same barcode counts as a new reading.
  read('X');
  expect(screen.getByRole('alert')).toBeTruthy();
});

it('keeps a refused barcode in the sheet until the driver changes it', () => {
  showContinuous();
  press('enterManually');
  type('A');
  act(() => {
    // Sets the refusal directly, in place of an answer from the host.
    store.dispatch(setScanActions.updateMessage('PlannedItem', ''));
  });
  expect(screen.getByText('This barcode is already scanned')).toBeTruthy();
  expect(addButton().getAttribute('aria-disabled')).toBe('true');
  type('AB');
  expect(addButton().getAttribute('aria-disabled')).toBeNull();
});

it('tells the driver what to do without a camera', () => {
  showSingle();
  act(() => shownCamera.props?.onError?.('The camera is not allowed'));
  expect(screen.getByText('The camera cannot be used')).toBeTruthy();
});
