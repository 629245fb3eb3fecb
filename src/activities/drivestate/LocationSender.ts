import { BFFClient } from '../../core/bff/BFFClient';
import { BffMessage } from '../../core/bff/BffMessage';
import { driverBFFRoutes, locationActionTypes } from '../../core/bff/driverBFFRoutes';
import { failureText } from '../../core/bff/failureText';
import { httpActions } from '../../core/bff/httpConstants';
import { messagePriorities } from '../../core/bff/messagePriorities';
import { LogFeatures } from '../../core/logging/LogFeatures';
import { logger } from '../../core/logging/logger';
import type { LocationSample } from '../data/LocationSample';
import { getLocationBody } from './getLocationBody';

/** Tells the backend where the vehicle is, now or never: the next position replaces a lost one. */
export function LocationSender(
  messageType: string,
  sample: LocationSample,
  vehicleId?: number | string,
): void {
  if (messageType !== locationActionTypes.setLocation) {
    throw new Error(`LocationSender | unknown message type provided: ${JSON.stringify(messageType)}`);
  }
  const message = new BffMessage(
    driverBFFRoutes.sendLocation,
    getLocationBody(sample, vehicleId),
    messageType,
    undefined,
    httpActions.post,
    messagePriorities.normal,
  );
  BFFClient.sendMessage(message).catch((error: unknown) =>
    logger.error(LogFeatures.GENERAL, 'LocationSender | error', failureText(error)),
  );
}
