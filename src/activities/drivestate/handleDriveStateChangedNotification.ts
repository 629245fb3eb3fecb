import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import type { RealTimeEventData } from '@/core/realtime/data/RealTimeEventData';
import { getEventDetails } from '@/core/realtime/data/RealTimeEventData';
import { store } from '@/core/store/store';
import { failureText } from '@/core/utils/failures';
import type { DriveStateEventDetails } from '../state/driveStateEventActions';
import { DriveStateActions } from '../state/driveStateEventActions';

const logInfo = (...parts: unknown[]) => logger.info(LogFeatures.PUSH_NOTIFICATION, ...parts);

/** Takes the vehicle's new drive state. Events arrive late, twice and out of order, so only a newer change counts. */
export function handleDriveStateChangedNotification(event: { data: RealTimeEventData }): void {
  try {
    logInfo(' RealTimeEvents | driveStateChanged | ', event);
    const { details } = getEventDetails<DriveStateEventDetails>(event);
    const { driveState, timestamp } = details;
    const current = store.getState().driveStateEvents.currentDriveState;
    const isNewer = !current.timestamp || Date.parse(timestamp) > Date.parse(current.timestamp);
    const isAccepted = driveState !== current.driveState && isNewer;
    const decision = isAccepted ? 'accepted' : 'ignored';
    logInfo(
      ` RealTimeEvents | driveStateChanged | drive state: ${driveState}, time: ${timestamp} - ${decision}`,
    );
    if (isAccepted) store.dispatch(DriveStateActions.updateDriveStates(details));
  } catch (error) {
    logInfo(' handleDriveStateChangedNotification | exception | ', failureText(error));
  }
}
