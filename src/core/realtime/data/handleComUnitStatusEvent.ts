import { deviceActions } from '@/core/device/state/deviceActions';
import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import { store } from '@/core/store/store';
import { failureText } from '@/core/utils/failures';
import { type RealTimeEventData, readEventPart } from './RealTimeEventData';

/** Notes whether the vehicle's own communication unit is online. */
export function handleComUnitStatusEvent({ detail }: RealTimeEventData): void {
  try {
    const { connectedStatus } = readEventPart<{ connectedStatus?: unknown }>(detail);
    if (typeof connectedStatus !== 'boolean') throw new Error('The event has no status');
    store.dispatch(deviceActions.setComUnitConnectionState(connectedStatus, Date.now() / 1000));
  } catch (error) {
    const line = 'RealTimeEvents | exception | handleComUnitStatusEvent |';
    logger.info(LogFeatures.PUSH_NOTIFICATION, line, failureText(error));
  }
}
