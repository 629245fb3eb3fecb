import { BFFClient } from '@/core/bff/BFFClient';
import { BffMessage, messagePriorities } from '@/core/bff/BffMessage';
import { driverBFFRoutes } from '@/core/bff/driverBFFRoutes';
import { httpActions } from '@/core/bff/HttpResponse';
import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import { store } from '@/core/store/store';
import { failureText } from '@/core/utils/failures';

/** `navigation/queuedMessageTypes.ts` says which of them wait in the queue until the backend has answered. */
export const trailerMessageTypes = {
  connectTrailer: 'CONNECT_TRAILER',
  disconnectTrailer: 'DISCONNECT_TRAILER',
} as const;

type TrailerMessageType = (typeof trailerMessageTypes)[keyof typeof trailerMessageTypes];
export type TrailerService = typeof trailerModule;
type VehicleId = number | string | undefined;

const routes: Readonly<Record<TrailerMessageType, string>> = {
  CONNECT_TRAILER: driverBFFRoutes.connectTrailer,
  DISCONNECT_TRAILER: driverBFFRoutes.disconnectTrailer,
};

/** Couples and uncouples trailers for the older platform, as the driver answers in a question path. Logs failures. */
export const trailerModule = {
  connect: (trailerName?: string): Promise<void> =>
    sendTrailerMessage(trailerMessageTypes.connectTrailer, linkedVehicleId(), trailerName),
  disconnect: (): Promise<void> =>
    sendTrailerMessage(trailerMessageTypes.disconnectTrailer, linkedVehicleId()),
  /** The backend has no list of trailers, so the driver types the name. */
  getTrailerList: async (): Promise<string[]> => [],
};

/** Resolves when the request is in the queue, which keeps the order of the requests. */
export async function sendTrailerMessage(
  messageType: TrailerMessageType,
  vehicleId: VehicleId,
  trailerName?: string,
): Promise<void> {
  const route = routes[messageType];
  if (!route) {
    throw new Error(`messageServiceSender | unknown message type provided: ${JSON.stringify(messageType)}`);
  }
  const message = new BffMessage(
    route,
    getTrailerRequestBody(trailerName, vehicleId),
    messageType,
    { trailerName, vehicleId },
    httpActions.post,
    messagePriorities.normal,
  );
  await BFFClient.sendMessage(message).catch((failure) =>
    logger.error(
      LogFeatures.COMMUNICATION,
      'trailerSender | error when trying to send message',
      failureText(failure),
    ),
  );
}

export function getTrailerRequestBody(trailerName: string | undefined, vehicleId: VehicleId): string {
  return JSON.stringify({ trailerName, vehicleId, customerId: 1 });
}

const linkedVehicleId = (): VehicleId => store.getState().auth.vehicle?.id;
