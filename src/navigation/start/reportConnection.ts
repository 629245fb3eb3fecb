import { onlineManager } from '@tanstack/react-query';
import { deviceActions } from '@/core/device/state/deviceActions';
import { deviceActionTypes } from '@/core/device/state/deviceReducer';
import { store } from '@/core/store/store';
import { fetchNetworkState } from '@/platform/device/network';

/**
 * Tells how the network is now. The saved state says how it was when the app was closed, and nobody else hears of a
 * network that is as it was then: neither the sender of requests nor the screens and the queries that wait for it.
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
