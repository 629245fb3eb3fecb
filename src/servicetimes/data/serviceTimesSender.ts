import { BFFClient } from '@/core/bff/BFFClient';
import { BffMessage, messagePriorities } from '@/core/bff/BffMessage';
import { driverBFFRoutes } from '@/core/bff/driverBFFRoutes';
import { httpActions } from '@/core/bff/HttpResponse';
import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import type { AppDispatch } from '@/core/store/storeTypes';

export const serviceTimesMessageTypes = {
  getDrivingTimes: 'GET_DRIVING_TIMES',
  getRestingTimes: 'GET_RESTING_TIMES',
  getServiceTimes: 'GET_SERVICE_TIMES',
} as const;

const { COMMUNICATION } = LogFeatures;

/**
 * Asks for the remaining times; the receiver takes the answer. A failure is only logged, since the next request follows
 * soon.
 */
export function syncRemainingTimes(dispatch: AppDispatch, driverId: string): Promise<void> {
  return serviceTimesSender(serviceTimesMessageTypes.getServiceTimes, dispatch, driverId);
}

export async function serviceTimesSender(
  messageType: string,
  _dispatch: AppDispatch,
  driverId: string,
): Promise<void> {
  if (messageType !== serviceTimesMessageTypes.getServiceTimes) {
    throw new Error(`serviceTimesSender | unknown message type provided: ${messageType}`);
  }
  const route = `${driverBFFRoutes.serviceTimes}?driverId=${encodeURIComponent(driverId)}`;
  logger.info(COMMUNICATION, 'serviceTimesSender - sending message of type: ', messageType);
  try {
    await BFFClient.sendMessage(
      new BffMessage(route, '{}', messageType, undefined, httpActions.get, messagePriorities.normal),
    );
  } catch (error) {
    logger.warn(
      COMMUNICATION,
      `serviceTimesSender | loading state not updated, loading state redux action not found for messageType: ${messageType}`,
    );
    logger.error(COMMUNICATION, 'serviceTimesSender | error while trying to send message', error);
  }
}
