import { whenReady } from '@/core/bff/whenReady';
import { store } from '@/core/store/store';
import { currentSession } from '@/signin/currentSession';
import { chooseGenerationWithoutStatus } from './chooseGenerationWithoutStatus';
import { vehicleLinkMessageTypes } from './vehicleLinkMessageTypes';
import { vehicleLinkStateSender } from './vehicleLinkStateSender';

/** Asks which vehicle a driver has who is signing in. The answer takes the driver on, and so does the lack of one. */
export async function requestDriverStatus(driverId: string): Promise<void> {
  const session = currentSession();
  try {
    await whenReady();
    await vehicleLinkStateSender(vehicleLinkMessageTypes.getDriverStatus, { driverId });
  } catch {
    // The sender has logged the failure.
    const isWaiting = session === currentSession() && store.getState().auth.showAuthenticationLoader;
    if (isWaiting) chooseGenerationWithoutStatus();
  }
}
