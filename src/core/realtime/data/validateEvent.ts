import { keyValueStore } from '../../../platform/keyValueStore';
import { LogFeatures } from '../../logging/LogFeatures';
import { logger } from '../../logging/logger';
import { getTimestampFromEvent } from '../../utils/dateTimeUtils';
import type { DriverLinkEvent } from '../../vehiclelink/vehicleLinkTypes';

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
