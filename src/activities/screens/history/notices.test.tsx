import { act, cleanup, fireEvent, render, screen } from '@testing-library/react';
import type { Translate } from 'component-kit/i18n/TranslateContext';
import { TranslateContext } from 'component-kit/i18n/TranslateContext';
import type { ReactElement } from 'react';
import { Provider } from 'react-redux';
import type { UnknownAction } from 'redux';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import type { TripActivity } from '@/activities/history/ActivityTrip';
import { activityActionsV2 } from '@/activities/state/activityActionsV2';
import { DriveStateActions } from '@/activities/state/driveStateEventActions';
import { deviceActions } from '@/core/device/state/deviceActions';
import { settingActions } from '@/core/device/state/settingActions';
import { PageNames } from '@/core/pages/PageNames';
import { pressText } from '@/core/screens/testing/press';
import { fillPlaceholders } from '@/core/startup/i18n';
import { store } from '@/core/store/store';
import type { AppThunk } from '@/core/store/storeTypes';
import { setSlices } from '@/core/store/testing/setSlices';
import { linkVehicleActions } from '@/vehiclelink/state/linkVehicleActions';
import { ConnectionStatusBanner } from './ConnectionStatusBanner';
import { DriveStateAlerts } from './DriveStateAlerts';
import { VehicleAlertCard } from './VehicleAlertCard';

const fetchVehicles = vi.hoisted(() => vi.fn());
vi.mock('@/vehiclelink/fetchVehicleListHelper', () => ({
  fetchVehicleListHelper: fetchVehicles,
}));

const translate: Translate = (_key, text, values) => fillPlaceholders(text, values);
const now = Date.parse('2026-03-05T12:00:00Z');

beforeEach(() => {
  vi.useFakeTimers({ now });
  store.dispatch({ type: 'LOGOUT' });
  store.dispatch(DriveStateActions.resetDriveStates());
  store.dispatch(deviceActions.setConnectionState(true));
  store.dispatch(linkVehicleActions.updateVehicleData());
  setSlices(store, {
    auth: { driverId: 'drv-1', loggedInState: 'log_in_success' },
    setting: { skipVehicle: false },
  });
});
afterEach(() => {
  cleanup();
  vi.useRealTimers();
});

const show = (notice: ReactElement) =>
  render(
    <Provider store={store}>
      <TranslateContext value={translate}>{notice}</TranslateContext>
    </Provider>,
  );
const wait = (seconds: number) => act(() => vi.advanceTimersByTimeAsync(seconds * 1000));
const change = (action: AppThunk | UnknownAction) =>
  act(async () => void store.dispatch(action as UnknownAction));
const notices = () => screen.queryAllByRole('alert').map(({ textContent }) => textContent);

it('shows how long the driver has been offline, in another colour after five minutes', async () => {
  show(<ConnectionStatusBanner />);
  expect(notices()).toEqual([]);
  await change(deviceActions.setConnectionState(false));
  expect(notices()).toEqual(['You are offline, Last updated 0s ago.']);
  await wait(30);
  expect(notices()).toEqual(['You are offline, Last updated 30s ago.']);
  const colour = () => getComputedStyle(screen.getByTestId('connectionAlertMessage')).backgroundColor;
  const mild = colour();
  await wait(271);
  expect(notices()).toEqual(['You are offline, Last updated 5min ago.']);
  expect(colour()).not.toBe(mild);
  // He looks at another page and comes back.
  cleanup();
  show(<ConnectionStatusBanner />);
  expect(notices()).toEqual(['You are offline, Last updated 5min ago.']);
});

it('notices about the history are shown only there', async () => {
  const { container } = show(
    <>
      <ConnectionStatusBanner pageName={PageNames.ActivityNavigator} />
      <ConnectionStatusBanner pageName={PageNames.Conversations} />
    </>,
  );
  await change(activityActionsV2.setDataSyncing(true));
  expect(notices()).toEqual(['The data is still syncing with server']);
  await change(linkVehicleActions.setInProgressAlert({ vehicleData: { assetId: 'a-1' } }));
  expect(notices()).toEqual(['Please wait, vehicle request in progress.']);
  await change(deviceActions.setComUnitConnectionState(false));
  expect(notices()).toEqual(Array(2).fill(expect.stringContaining('The data shown is outdated.')));
  // Without a vehicle it does not matter that the unit is offline.
  await change(settingActions.skipVehicle(true));
  expect(notices()).toHaveLength(1);
  expect(container.textContent).toContain('vehicle request');
});

it('names the vehicle until the driver closes the card', async () => {
  show(<VehicleAlertCard />);
  expect(notices()).toEqual([expect.stringContaining('Vehicle not selected.')]);
  fetchVehicles.mockRejectedValue('no answer');
  await pressText('Select vehicle');
  expect(store.getState().setting).toMatchObject({
    switchCompanyOrVehicle: true,
    switchPage: 'VEHICLE',
    skipVehicle: false,
  });

  const selectedVehicle = { assetId: 'a-1', licensePlate: '', displayName: 'Truck 1', isReAssigned: true };
  await act(async () => setSlices(store, { linkVehicleReducer: { selectedVehicle } }));
  expect(notices()).toEqual([expect.stringContaining('You are assigned to vehicle')]);
  await change(settingActions.setTachoInserted(true));
  expect(notices()).toEqual([expect.stringContaining('Vehicle Re-assigned')]);
  await change(activityActionsV2.setDataSyncing(true));
  expect(notices()).toEqual([]);
  await change(activityActionsV2.setDataSyncing(false));
  await act(async () => void fireEvent.click(screen.getByTestId('alertCloseButton')));
  expect([notices(), store.getState().company.showVehicleCard]).toEqual([[], false]);
});

it('asks after five seconds of standstill what the driver is doing, unless he has chosen an activity', async () => {
  const standstill = [expect.stringContaining('Standstill detected')];
  const setNewest = (activityName?: string) => {
    const data = [{ activityName } as TripActivity];
    return activityActionsV2.setActivityHistory([{ assetId: 'a-1', startDate: '', data }]);
  };
  const stop = (driveState: 'stopping' | 'driving') =>
    DriveStateActions.updateDriveStates({ driveState, timestamp: '' });
  show(<DriveStateAlerts />);
  await change(stop('stopping'));
  await wait(4.9);
  expect(notices()).toEqual([]);
  await wait(0.1);
  expect(notices()).toEqual(standstill);
  expect(screen.queryByText("Don't show again")).toBeNull();
  await change(stop('driving'));
  expect(notices()).toEqual([]);
  await change(stop('stopping'));
  await wait(3);
  await change(setNewest('Loading'));
  await wait(10);
  expect(notices()).toEqual([]);
});

it('a silenced notice is shown to the next driver again', async () => {
  store.dispatch(DriveStateActions.setIsActivitySelectionEnabled(false));
  show(<DriveStateAlerts />);
  await pressText("Don't show again");
  expect(notices()).toEqual([]);
  await act(async () => setSlices(store, { auth: { driverId: 'drv-2' } }));
  expect(notices()).toEqual([expect.stringContaining('Cannot start a new activity while driving.')]);
});
