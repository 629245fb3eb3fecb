import { whenReady } from '@/core/bff/whenReady';
import { currentSession } from '@/signin/currentSession';
import { chooseGenerationWithoutStatus } from './chooseGenerationWithoutStatus';
import { vehicleLinkMessageTypes } from './vehicleLinkMessageTypes';
import { vehicleLinkStateSender } from './vehicleLinkStateSender';

/** Asks which vehicle the driver has. While he is signing in, he goes on after the answer, or after a failure. */
export async function requestDriverStatus(driverId: string): Promise<void> {
  const session = currentSession();
  try {
    await whenReady();
    await vehicleLinkStateSender(vehicleLinkMessageTypes.getDriverStatus, { driverId });
  } catch {
    // The sender has logged the failure.
    if (session === currentSession()) chooseGenerationWithoutStatus();
  }
}
