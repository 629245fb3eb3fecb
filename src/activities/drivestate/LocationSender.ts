import { BFFClient } from '@/core/bff/BFFClient';
import { BffMessage, messagePriorities } from '@/core/bff/BffMessage';
import { driverBFFRoutes, locationActionTypes } from '@/core/bff/driverBFFRoutes';
import { httpActions } from '@/core/bff/HttpResponse';
import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import { failureText } from '@/core/utils/failures';
import type { LocationSample } from '../data/LocationSample';

/** Reports the vehicle's position to the backend. A lost report is not sent again, since the next one replaces it. */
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
  message.isRoutine = true;
  BFFClient.sendMessage(message).catch((error: unknown) =>
    logger.error(LogFeatures.GENERAL, 'LocationSender | error', failureText(error)),
  );
}

/** The body of the report, as JSON text. */
export function getLocationBody(sample: LocationSample, vehicleId?: number | string): string {
  const { heading, latitude, longitude, speed } = sample;
  return JSON.stringify({
    header: {
      positionUnixTime: Date.now(),
      location: { heading, latitude, longitude, validPosition: 0 },
      speed: speed > 0 ? Math.round(speed) : 0,
    },
    vehicleId,
  });
}
