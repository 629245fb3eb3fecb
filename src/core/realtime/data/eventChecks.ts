import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import { store } from '@/core/store/store';
import { getTimestampFromEvent } from '@/core/utils/dateTimeUtils';
import { keyValueStore } from '@/platform/storage/keyValueStore';
import type { DriverLinkEvent } from '@/vehiclelink/vehicleLinkTypes';
import type { EventHeader } from './RealTimeEventData';

/** A push reaches the device, whoever holds it now. One that names nobody is taken as the driver's. */
export function isForAnotherDriver(header: EventHeader | undefined): boolean {
  const { driverId } = store.getState().auth;
  const isForAnother = !!driverId && !!header?.driverId && header.driverId !== driverId;
  if (isForAnother) {
    logger.info(LogFeatures.PUSH_NOTIFICATION, 'RealTimeEvents | ignored, for another driver: ', header);
  }
  return isForAnother;
}

/** Whether the event is a link, or at least newer than the driver's sign-in. */
export async function validateEvent(record: DriverLinkEvent): Promise<boolean> {
  const isLinkingEvent = !!record.linkEvent && !record.unlinkEvent;
  const signInTime = Number.parseInt((await keyValueStore.getItem('LoginTimestamp')) ?? '', 10);
  const isNewer = signInTime < getTimestampFromEvent(record);
  logger.info(
    LogFeatures.PUSH_NOTIFICATION,
    'RealTimeEvents  | isValid Event | isLinkingEvent: ',
    isLinkingEvent,
    ' or loginTimestamp < eventTime: ',
    isNewer,
  );
  return isLinkingEvent || isNewer;
}
