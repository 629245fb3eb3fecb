import { act, cleanup, fireEvent, screen } from '@testing-library/react';
import { NfcScanData, NfcScanType, ScanNfcEntry } from 'questionpath';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { renderInApp } from '@/core/screens/testing/renderInApp';
import { resetStore } from '@/core/store/testing/resetStore';
import { holdTag, nfcDevice, setNfcEnabled } from '@/platform/nfc/nfcReader.node';
import { ScanNfcEntryView } from './ScanNfcEntryView';

const { SingleScanVisible, SingleScanHidden, MultipleScans } = NfcScanType;
const onAnswer = vi.fn();

beforeEach(() => {
  vi.useFakeTimers();
  Object.assign(nfcDevice, { isEnabled: true, hasSheet: false, openedSettings: 0 });
  onAnswer.mockReset();
});
afterEach(() => {
  cleanup();
  vi.useRealTimers();
});

const wait = (milliseconds = 0) => act(() => vi.advanceTimersByTimeAsync(milliseconds));
async function show(scanType: NfcScanType, earlier?: string) {
  const question = Object.assign(new ScanNfcEntry(1), { scanType });
  const lastAnswer = earlier ? new NfcScanData(earlier, 2) : undefined;
  renderInApp(resetStore(), <ScanNfcEntryView {...{ question, onAnswer, lastAnswer }} />);
  await wait();
}
const read = (...tagIds: string[]) => act(() => tagIds.forEach(holdTag));
const answer = () => onAnswer.mock.lastCall?.[0] as NfcScanData;
const rows = () => screen.queryAllByTestId(/^nfcTag/).map(({ textContent }) => textContent);

it('answers with all tags, the last one first', async () => {
  await show(MultipleScans);
  expect(answer()).toEqual(new NfcScanData('', 0, false));
  expect(screen.getByText('Move your device close to an NFC tag to start scanning.')).toBeTruthy();
  read('A', 'B', 'C');
  expect(answer()).toEqual(new NfcScanData('C-B-A', 3, false));
  read('B');
  expect(answer().scanCount).toBe(3);
  expect(screen.getByText('NFC tag ***B is already in the list.')).toBeTruthy();
});

it('asks before a second tag takes the only place', async () => {
  await show(SingleScanHidden);
  read('abc');
  expect(rows()).toEqual(['a*c']);
  read('04A2F1');
  expect(screen.getByText(/with the new tag 04A2\*\*\*/)).toBeTruthy();
  fireEvent.click(screen.getByText('Cancel'));
  expect(answer().scanData).toBe('abc');
  read('04A2F1');
  fireEvent.click(screen.getByText('Replace'));
  expect(answer()).toEqual(new NfcScanData('04A2F1', 1, false));
  expect(screen.queryByText('Replace')).toBeNull();
});

it('gives a removed tag back in its place, once', async () => {
  await show(MultipleScans, 'X-Y-Z');
  expect(rows()).toEqual(['X', 'Y', 'Z']);
  fireEvent.click(screen.getByTestId('nfcCloseButton1'));
  expect(answer().scanData).toBe('X-Z');
  read('A');
  fireEvent.click(screen.getByText('Undo'));
  await wait(1000);
  expect(answer().scanData).toBe('A-X-Y-Z');

  fireEvent.click(screen.getByTestId('nfcCloseButton2'));
  read('Y');
  fireEvent.click(screen.getByText('Undo'));
  await wait(1000);
  expect(answer().scanData).toBe('Y-A-X-Z');
});

it('frees the only place when the removal can no longer be taken back', async () => {
  await show(SingleScanVisible, 'X');
  fireEvent.click(screen.getByTestId('nfcCloseButton0'));
  read('Y');
  expect(screen.getByText('Replace')).toBeTruthy();
  fireEvent.click(screen.getByText('Cancel'));
  await wait(6000);
  read('Y');
  expect(screen.queryByText('Replace')).toBeNull();
  expect(answer().scanData).toBe('Y');
});

it('sends the driver to the settings while NFC is off, and stops reading when it goes', async () => {
  nfcDevice.isEnabled = false;
  await show(MultipleScans, 'X');
  fireEvent.click(screen.getByText('Enable NFC'));
  expect(nfcDevice.openedSettings).toBe(1);
  expect(screen.getByRole('alert').textContent).toContain('NFC is disabled');
  fireEvent.click(screen.getByTestId('nfcCloseButton0'));
  expect(screen.getByText('NFC is not enabled.')).toBeTruthy();

  act(() => setNfcEnabled(true));
  await wait();
  read('Y');
  expect(answer().scanData).toBe('Y');
  cleanup();
  expect(nfcDevice.readings).toEqual([]);
});

it('reads anew at the press of a button where the system reads in a sheet that can be closed', async () => {
  nfcDevice.hasSheet = true;
  await show(MultipleScans);
  const [first] = nfcDevice.readings;
  expect(first?.invitation).toBe('Move your device close to an NFC tag to start scanning.');
  expect(screen.queryByText(first!.invitation)).toBeNull();
  fireEvent.click(screen.getByText('Scan'));
  expect(nfcDevice.readings).toHaveLength(1);
  expect(nfcDevice.readings[0]).not.toBe(first);
  read('A');
  expect(answer().scanData).toBe('A');
});
