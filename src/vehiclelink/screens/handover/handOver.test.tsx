import { act, cleanup, screen } from '@testing-library/react';
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { pressText } from '@/core/screens/testing/press';
import { phone, renderPage, tablet } from '@/core/screens/testing/renderPage';
import { beginLogout } from '@/signin/signout/beginLogout';
import { automaticAuthenticationActions } from '@/signin/state/automaticAuthenticationActions';
import { linkVehicleActions } from '@/vehiclelink/state/linkVehicleActions';
import { vehicleLinkStateSender } from '@/vehiclelink/vehicleLinkStateSender';
import { AutomaticSigninPage } from './AutomaticSigninPage';
import { AutomaticSignoutDialog } from './AutomaticSignoutDialog';
import { AutomaticSignoutPage } from './AutomaticSignoutPage';

vi.mock('@/vehiclelink/vehicleLinkStateSender', () => ({ vehicleLinkStateSender: vi.fn() }));
vi.mock('@/signin/signout/beginLogout', () => ({ beginLogout: vi.fn() }));

beforeEach(() => {
  vi.useFakeTimers();
  vi.mocked(vehicleLinkStateSender).mockReset().mockResolvedValue(undefined);
  vi.mocked(beginLogout)
    .mockReset()
    .mockReturnValue(async () => {});
});
afterEach(() => {
  cleanup();
  vi.useRealTimers();
});

const { updateIsVehicleUsed, updateVehicleAccessStatus } = automaticAuthenticationActions;
const vehicle = { assetId: 'a-1', licensePlate: 'AB-1', organizationId: 'org-1' };
const wait = (seconds: number) => act(async () => void (await vi.advanceTimersByTimeAsync(seconds * 1000)));

describe('a driver who asked for a vehicle', () => {
  const show = () => {
    const asked = updateVehicleAccessStatus('ACCESS_REQUESTED', vehicle);
    const driver = { type: 'SET_DRIVER_ID', payload: 'drv-1' };
    return renderPage(<AutomaticSigninPage />, phone, driver, updateIsVehicleUsed(true), asked);
  };

  it('gets it after two minutes', async () => {
    const { store } = show();
    expect(screen.getByText('AB-1')).toBeTruthy();
    await wait(119);
    expect(vehicleLinkStateSender).not.toHaveBeenCalled();
    await wait(2);
    expect(vehicleLinkStateSender).toHaveBeenCalledExactlyOnceWith('LINK_QIL_VEHICLE', {
      vehicleData: vehicle,
      organizationId: 'org-1',
      assetId: 'a-1',
      driverId: 'drv-1',
    });
    expect(store.getState().linkVehicleReducer.loaderVisible).toBe(true);
  });

  it('can think better of it', async () => {
    const { store } = show();
    await pressText('Cancel sign in');
    expect(store.getState().automaticAuthenticationReducer).toEqual({ isVehicleUsed: false });
  });
});

describe.each([
  ['phone', phone, <AutomaticSignoutPage key="page" />],
  ['tablet', tablet, <AutomaticSignoutDialog key="dialog" open />],
])('a driver whose vehicle is asked for, on a %s,', (_device, device, page) => {
  const show = () =>
    renderPage(
      page,
      device,
      linkVehicleActions.updateVehicleData(vehicle),
      updateVehicleAccessStatus('ACCESS_REQUESTED'),
    );

  it.each([
    ['APPROVAL_BY_CURRENT_DRIVER', () => pressText('Approve sign out')],
    ['APPROVED_AFTER_TIMEOUT', () => wait(121)],
  ])('is signed out with the status %s', async (status, answer) => {
    const { store } = show();
    expect(screen.getByText('AB-1')).toBeTruthy();
    await answer();
    expect(store.getState().automaticAuthenticationReducer.vehicleAccessStatus).toBe(status);
    expect(beginLogout).toHaveBeenCalledExactlyOnceWith();
  });

  it('keeps it by a denial', async () => {
    const { actions } = show();
    await pressText('Deny sign out');
    expect(actions).toEqual([
      { type: 'SET_VEHICLE', payload: undefined },
      updateIsVehicleUsed(false),
      updateVehicleAccessStatus(),
    ]);
    expect(beginLogout).not.toHaveBeenCalled();
  });
});

it('a closed dialog counts nothing down', async () => {
  renderPage(<AutomaticSignoutDialog open={false} />, tablet);
  await wait(121);
  expect(screen.queryByText('Automatic sign out')).toBeNull();
  expect(beginLogout).not.toHaveBeenCalled();
});
