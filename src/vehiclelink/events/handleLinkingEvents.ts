import { appConstants } from '@/core/constants/appConstants';
import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import type { EventHeader, RealTimeEventData } from '@/core/realtime/data/RealTimeEventData';
import { driverPlatform } from '@/core/store/driverPlatform';
import { store } from '@/core/store/store';
import { failureText } from '@/core/utils/failures';
import { keyValueStore } from '@/platform/storage/keyValueStore';
import type { DriverLinkEvent } from '@/vehiclelink/vehicleLinkTypes';
import { handlingEventsBasedOnTimestamp } from './handlingEventsBasedOnTimestamp';

interface LinkEventBody {
  detail?: DriverLinkEvent;
  detailHeader?: EventHeader;
}

const logInfo = (...parts: unknown[]) => logger.info(LogFeatures.PUSH_NOTIFICATION, ...parts);

/**
 * Handles an event of the fleet platform about the vehicle of the signed-in driver. One who has chosen the older platform
 * is linked to his vehicle there: a card that he takes out of another one must not sign him out.
 */
export async function handleLinkingEvents(eventData?: RealTimeEventData): Promise<void> {
  logger.debug(LogFeatures.PUSH_NOTIFICATION, 'realtimeEventsHandler | handleLinkingEvents | ', eventData);
  if (!eventData?.detail || eventData.name !== appConstants.driverLinkVersion) {
    logger.debug(
      LogFeatures.PUSH_NOTIFICATION,
      'RealTimeEvents | handleLinkingEvents | unexpected detail type received',
      eventData?.name,
    );
    return;
  }
  if (driverPlatform(store.getState()) === 'older') {
    logInfo('RealTimeEvents | handleLinkingEvents | ignored on the older platform');
    return;
  }
  try {
    const { body, header } = readEvent(eventData);
    const userId = await keyValueStore.getItem('userId');
    if (!userId || header?.userId !== userId) {
      logInfo(
        'RealTimeEvents | handleLinkingEvents | Invalid Userid ',
        'Ignoring this event ,since userid received from event is not matching with the userid of logged in user | ',
        'userId from Event:',
        header?.userId,
        'appUserId :',
        userId,
      );
      return;
    }
    logInfo('RealTimeEvents | handleLinkingEvents | valid event and matches userId  : ');
    await handlingEventsBasedOnTimestamp({ ...body.detail, ...header });
  } catch (error) {
    logInfo('RealTimeEvents | exception | linking events | ', failureText(error));
  }
}

/** Events over the chat's connection are one object. A push has two JSON texts. */
function readEvent({ detail, detailHeader }: RealTimeEventData): {
  body: LinkEventBody;
  header?: EventHeader;
} {
  if (typeof detail === 'object') {
    const body = detail as LinkEventBody;
    return { body, header: body.detailHeader };
  }
  return { body: JSON.parse(detail as string), header: JSON.parse(detailHeader as string) };
}
