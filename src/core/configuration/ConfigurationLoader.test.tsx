import { configureStore } from '@reduxjs/toolkit';
import { act, cleanup, render } from '@testing-library/react';
import { Provider } from 'react-redux';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { userTokenClaims } from '@/core/constants/userTokenClaims';
import { playDuties } from '@/core/testing/playDuties';
import { ConfigurationLoader } from './ConfigurationLoader';
import { ConfigurationSender } from './data/ConfigurationSender';

vi.mock('./data/ConfigurationSender', () => ({ ConfigurationSender: vi.fn(async () => {}) }));

const startState = {
  auth: { vehicleLinkState: 'not_linked' } as Record<string, unknown>,
  pubnub: { token: undefined as string | undefined },
  bffReducer: { connectionState: 'NO_NETWORK_CONNECTION' },
};
type State = typeof startState;

const hour = 3_600_000;
const requestPreferences = vi.fn();
const diagnostics = ['SEND_DIAGNOSTICS_DATA', undefined];

beforeEach(() => {
  vi.useFakeTimers();
  vi.mocked(ConfigurationSender).mockReset().mockResolvedValue();
  requestPreferences.mockReset();
  playDuties({ requestPreferences });
});
afterEach(() => {
  cleanup();
  vi.useRealTimers();
});

function mount(): (change: Partial<State>) => void {
  const store = configureStore({
    reducer: (state: State = startState, action: { type: string; change?: Partial<State> }) => ({
      ...state,
      ...action.change,
    }),
  });
  render(
    <Provider store={store}>
      <ConfigurationLoader />
    </Provider>,
  );
  return (change) => act(() => void store.dispatch({ type: 'CHANGE', change }));
}

it('asks for the settings when a vehicle is linked, then reports the device every hour', () => {
  const change = mount();
  vi.advanceTimersByTime(hour);
  expect(ConfigurationSender).not.toHaveBeenCalled();

  change({ auth: { vehicleLinkState: 'linked', vehicle: { id: 12 } } });
  const linking = [['GET_CONFIG_SETTINGS', { vehicleId: 12, deviceType: 'KR-PLYX-SOLO' }], diagnostics];
  expect(vi.mocked(ConfigurationSender).mock.calls).toEqual(linking);

  vi.advanceTimersByTime(hour - 1);
  change({ pubnub: { token: 'new' } });
  vi.advanceTimersByTime(hour - 1);
  expect(ConfigurationSender).toHaveBeenCalledTimes(2);
  vi.advanceTimersByTime(1 + hour);
  expect(vi.mocked(ConfigurationSender).mock.calls).toEqual([...linking, diagnostics, diagnostics]);

  cleanup();
  vi.advanceTimersByTime(hour);
  expect(ConfigurationSender).toHaveBeenCalledTimes(4);
});

it('asks for the preferences at each return of the backend until the driver id is known', () => {
  const change = mount();
  const auth = { vehicleLinkState: 'not_linked', user: { [userTokenClaims.quillon]: 'abc' } };
  const online = { bffReducer: { connectionState: 'IDLE' } };
  const offline = { bffReducer: { connectionState: 'NO_BFF_CONNECTION' } };
  change(online);
  expect(requestPreferences).toHaveBeenCalledTimes(0);
  change({ auth });
  expect(requestPreferences).toHaveBeenCalledTimes(1);
  change(offline);
  change(online);
  expect(requestPreferences).toHaveBeenCalledTimes(2);
  change({ auth: { ...auth, driverId: 17 } });
  change(offline);
  change(online);
  expect(requestPreferences).toHaveBeenCalledTimes(2);
});
