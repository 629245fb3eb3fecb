import { userTokenClaims } from '@/core/constants/userTokenClaims';
import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import { store } from '@/core/store/store';
import { getTimestampFromEvent } from '@/core/utils/dateTimeUtils';
import { keyValueStore } from '@/platform/storage/keyValueStore';
import type { DriverLinkEvent } from '@/vehiclelink/vehicleLinkTypes';
import { type EventHeader, type RealTimeEventData, readEventPart } from './RealTimeEventData';

/**
 * Whether the event is for another driver who has used this device: after a sign-out in a dead spot his events still
 * come. An event that names no driver counts as the present one's.
 */
export function isForAnotherDriver({ detailHeader }: RealTimeEventData): boolean {
  const { userId, driverId } = readHeader(detailHeader);
  const { auth } = store.getState();
  const differs = (named: unknown, own: unknown) => !!named && String(named) !== String(own);
  // The driver's own ids may not be known yet. One who is signed in without a user id belongs to the older platform.
  const isForAnother =
    (!!auth.user && differs(userId, auth.user[userTokenClaims.quillon])) ||
    (!!auth.driverId && differs(driverId, auth.driverId));
  if (isForAnother) {
    logger.info(
      LogFeatures.PUSH_NOTIFICATION,
      'RealTimeEvents | ignored, for another driver: ',
      detailHeader,
    );
  }
  return isForAnother;
}

/** Empty for a header that cannot be read: the handler of the event reports that. */
function readHeader(header: RealTimeEventData['detailHeader']): EventHeader {
  try {
    return readEventPart<EventHeader | null>(header) ?? {};
  } catch {
    return {};
  }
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
