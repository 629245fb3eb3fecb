import { act, render } from '@testing-library/react';
import { Provider } from 'react-redux';
import { beforeEach, expect, test } from 'vitest';
import { store } from '@/core/store/store';
import { setSlices } from '@/core/store/testing/setSlices';
import type { DriveStateEventDetails } from '../state/driveStateEventActions';
import { DriveStateHandler } from './DriveStateHandler';
import { handleDriveStateChangedNotification } from './handleDriveStateChangedNotification';

const event = (driveState: string, time: string) => ({
  data: { detail: JSON.stringify({ driveState, timestamp: `2026-03-02T${time}:00Z` }), detailHeader: '{}' },
});
const report = (driveState: DriveStateEventDetails['driveState'], time: string) =>
  act(() => handleDriveStateChangedNotification(event(driveState, time)));
const slice = () => store.getState().driveStateEvents;
const link = (assetId?: string) =>
  act(() => setSlices(store, { linkVehicleReducer: { selectedVehicle: assetId ? { assetId } : null } }));

beforeEach(() => {
  store.dispatch({ type: 'DRIVE_STATES_RESET' });
  setSlices(store, { bffReducer: { connectionState: 'IDLE' }, device: { isConnected: true } });
});

test('only a newer change of the drive state counts', () => {
  const current = () => [slice().currentDriveState.driveState, slice().previousDriveState.driveState];
  report('stopping', '10:05');
  expect(current()).toEqual(['stopping', 'unknown']);
  report('driving', '10:00');
  expect(current()).toEqual(['stopping', 'unknown']);
  report('driving', '10:06');
  expect(current()).toEqual(['driving', 'stopping']);
  report('driving', '10:07');
  expect(slice().currentDriveState.timestamp).toContain('10:06');

  handleDriveStateChangedNotification({ data: { detail: 'no JSON', detailHeader: '{}' } });
  expect(current()).toEqual(['driving', 'stopping']);
});

test('a driver begins no activity while he drives, unless nobody could tell that he has stopped', () => {
  link('a-102');
  render(
    <Provider store={store}>
      <DriveStateHandler />
    </Provider>,
  );
  report('rolling', '10:00');
  expect(slice().isActivitySelectionEnabled).toBe(false);
  act(() => setSlices(store, { device: { isConnected: false } }));
  expect(slice().isActivitySelectionEnabled).toBe(true);
  act(() => setSlices(store, { device: { isConnected: true } }));
  expect(slice().isActivitySelectionEnabled).toBe(false);

  // He changes to a vehicle that stands, and so has nothing to report.
  link('a-103');
  expect(slice().isActivitySelectionEnabled).toBe(true);
  report('driving', '10:10');
  expect(slice().isActivitySelectionEnabled).toBe(false);

  link(undefined);
  expect(slice().currentDriveState.driveState).toBe('unknown');
  expect(slice().isActivitySelectionEnabled).toBe(true);
});
