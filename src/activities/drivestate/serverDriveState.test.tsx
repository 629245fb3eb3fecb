import { act, cleanup, render } from '@testing-library/react';
import { Provider } from 'react-redux';
import { afterEach, beforeEach, expect, test } from 'vitest';
import { activityActionsV2 } from '@/activities/state/activityActionsV2';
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

afterEach(cleanup);
beforeEach(() => {
  store.dispatch({ type: 'DRIVE_STATES_RESET' });
  store.dispatch(activityActionsV2.setActivityHistory([]));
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

test('a driver cannot begin an activity while he drives, unless the app is offline', () => {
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

  // The driver changes to a vehicle that stands, and so reports nothing.
  link('a-103');
  expect(slice().isActivitySelectionEnabled).toBe(true);
  report('driving', '10:10');
  expect(slice().isActivitySelectionEnabled).toBe(false);

  link(undefined);
  expect(slice().currentDriveState.driveState).toBe('unknown');
  expect(slice().isActivitySelectionEnabled).toBe(true);
});

test.each([
  ['stands since, the driver may begin', { activityType: 'standstill' }, true],
  ['drives on, he may not', { activityType: 'Driving' }, false],
  ['has stood and gone on, he may not', { endTime: '2026-03-02T11:10:00Z' }, false],
  ['stood before, he may not', { startTime: '2026-03-02T09:50:00Z' }, false],
  ['is another one, he may not', { assetId: 'a-103' }, false],
])('when the history says that the vehicle %s', (_, fields, mayBegin) => {
  link('a-102');
  render(
    <Provider store={store}>
      <DriveStateHandler />
    </Provider>,
  );
  report('driving', '10:00');
  const newest = { assetId: 'a-102', startTime: '2026-03-02T11:00:00Z', endTime: null, ...fields };
  const activityGroup = [{ assetId: 'a-102', startDate: '', data: [newest] }];
  act(() => setSlices(store, { activities: { activityGroup } as object }));
  expect(slice().isActivitySelectionEnabled).toBe(mayBegin);
  report('driving', '11:20');
  expect(slice().isActivitySelectionEnabled).toBe(false);
});
