import { onlineManager } from '@tanstack/react-query';
import { deviceActions } from '@/core/device/state/deviceActions';
import { deviceActionTypes } from '@/core/device/state/deviceReducer';
import { store } from '@/core/store/store';
import { fetchNetworkState } from '@/platform/device/network';

/**
 * Reports the present state of the network at the start. The saved state has that of the last run. If the network is
 * the same now, no change would be reported, and the request client, the screens and the queries would not know its
 * state.
 */
export async function reportConnection(): Promise<void> {
  const { isConnected, hasNetwork } = await fetchNetworkState();
  onlineManager.setOnline(hasNetwork);
  const { device, bffReducer } = store.getState();
  if (device.isConnected !== isConnected) {
    store.dispatch(deviceActions.setConnectionState(isConnected));
    return;
  }
  const payload = isConnected ? undefined : bffReducer.lastConnectionTime;
  store.dispatch({ type: deviceActionTypes.setConnectionState, isConnected, payload });
}
