import { BFFClient } from '@/core/bff/BFFClient';
import { BffMessage, messagePriorities } from '@/core/bff/BffMessage';
import { driverBFFRoutes } from '@/core/bff/driverBFFRoutes';
import { httpActions } from '@/core/bff/HttpResponse';
import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import { store } from '@/core/store/store';
import { ecoReportingActions } from '../state/ecoReportingActions';
import { isListKnown, isPeriodChosen } from '../state/ecoReportingReducer';
import type { Range } from './dateRanges';

export const EcoMessageTypes = { ecoTrips: 'ECO_TRIPS', ecoRank: 'ECO_RANK' } as const;

export const tripsInPage = 10;

export interface EcoRequest {
  messageType: string;
  filterRange?: Range<string>;
  driverId: string;
  limit?: number;
  /** The `next` of the last page. */
  cursor?: string;
  /**
   * The number of the chosen range. With it, the answer counts only as long as the driver has not chosen another one.
   */
  rangeIndex?: number;
}

/** Sends the request at once or, without a connection, not at all. The receiver takes the answer. */
export function ecoSender(request: EcoRequest): void {
  const route = routeOf(request);
  logger.info(LogFeatures.COMMUNICATION, 'EcoSender | ', route);
  const message = new BffMessage(
    route,
    undefined,
    request.messageType,
    request,
    httpActions.get,
    messagePriorities.high,
  );
  void BFFClient.sendMessage(message)
    .catch((error) => {
      logger.error(LogFeatures.COMMUNICATION, 'EcoSender | error when trying to send message ', error);
      const { device, ecoReporting } = store.getState();
      // The list is empty, so the driver needs a way to ask again.
      if (device.isConnected && !isListKnown(ecoReporting) && isPeriodChosen(ecoReporting, request))
        store.dispatch(ecoReportingActions.setErrorMessage(true));
    })
    .finally(() => store.dispatch(ecoReportingActions.setLoading(false)));
}

function routeOf({ messageType, filterRange, driverId, limit = tripsInPage, cursor }: EcoRequest): string {
  const query = { startTime: '', endTime: '', ...filterRange, driverId };
  switch (messageType) {
    case EcoMessageTypes.ecoTrips:
      // Not encoded, since the backend wants its cursor back unchanged.
      return driverBFFRoutes.ecoTrips({ ...query, limit }) + (cursor?.trim() ? `&after=${cursor}` : '');
    case EcoMessageTypes.ecoRank:
      return driverBFFRoutes.rank(query);
    default:
      throw new Error(`EcoSender | unknown message type: ${messageType}`);
  }
}
