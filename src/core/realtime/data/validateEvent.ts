import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import { getTimestampFromEvent } from '@/core/utils/dateTimeUtils';
import type { DriverLinkEvent } from '@/core/vehiclelink/vehicleLinkTypes';
import { keyValueStore } from '@/platform/storage/keyValueStore';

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
