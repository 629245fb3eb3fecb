import { BFFClient } from '../bff/BFFClient';
import { BffMessage } from '../bff/BffMessage';
import { driverBFFRoutes } from '../bff/driverBFFRoutes';
import { failureText } from '../bff/failureText';
import type { HttpResponse } from '../bff/HttpResponse';
import { httpActions } from '../bff/httpConstants';
import { messagePriorities } from '../bff/messagePriorities';
import { LogFeatures } from '../logging/LogFeatures';
import { logger } from '../logging/logger';
import type { CompanyAction } from '../signin/state/CompanyAction';
import { companyActions } from '../signin/state/companyActions';
import { companyActionTypes } from '../signin/state/companyActionTypes';
import { store } from '../store/store';
import { noteRequest } from './lateAnswers';
import { linkVehicleActions } from './state/linkVehicleActions';
import {
  getLoglineBody,
  getQilVehicleLinkBody,
  getVehicleLinkBody,
  getVehicleUnlinkBody,
} from './vehicleLinkBodies';
import { vehicleLinkMessageTypes as types } from './vehicleLinkMessageTypes';
import type { VehicleLinkContexts, VehicleLinkMessageType } from './vehicleLinkTypes';

interface Request {
  route: string;
  /** Without one it is a GET. */
  body?: string;
}

const post = (route: string, body: string): Request => ({ route, body });

const requests: {
  readonly [Type in VehicleLinkMessageType]: (context: VehicleLinkContexts[Type]) => Request;
} = {
  FETCH_VEHICLES: ({ payload, offset }) =>
    post(driverBFFRoutes.getVehiclesForOrganisation(offset), JSON.stringify(payload)),
  LINK_VEHICLE: (context) => post(driverBFFRoutes.linkVehicle, getVehicleLinkBody(context)),
  UNLINK_VEHICLE: (context) => post(driverBFFRoutes.unlinkVehicle, getVehicleUnlinkBody(context)),
  LOGIN_SESSION: (context) => post(driverBFFRoutes.unlinkVehicle, getVehicleUnlinkBody(context)),
  LINK_QIL_VEHICLE: (context) => post(driverBFFRoutes.linkQilVehicle, getQilVehicleLinkBody(context)),
  UNLINK_QIL_VEHICLE: (context) => post(driverBFFRoutes.unlinkQilVehicle, JSON.stringify(context)),
  GET_DRIVER_STATUS: (context) => post(driverBFFRoutes.getDriverStatus, JSON.stringify(context)),
  SEARCH_VEHICLES: (context) => ({ route: driverBFFRoutes.searchVehicles(context) }),
  GET_ASSET_DETAIL: (context) => post(driverBFFRoutes.getAssetDetail, JSON.stringify(context)),
  GET_ASSETS_BY_IDS: (context) => post(driverBFFRoutes.getAssetsByIds, JSON.stringify(context)),
  LOG_LINE: (context) => post(driverBFFRoutes.logLine, getLoglineBody(context)),
};

/**
 * Sends a request about vehicles. The answer reaches `VehicleLinkReceiver` together with the context, before the
 * promise resolves with it; only an unlink by the older platform waits in the queue and is answered at any later time.
 */
export async function vehicleLinkStateSender<Type extends VehicleLinkMessageType>(
  messageType: Type,
  context: VehicleLinkContexts[Type],
): Promise<HttpResponse | undefined> {
  if (!Object.hasOwn(requests, messageType)) {
    throw new Error(`vehicleLinkSender | unknown message type: ${messageType}`);
  }
  const { route, body } = requests[messageType](context);
  const missing = missingValue(messageType, context);
  if (missing) {
    logger.warn(LogFeatures.COMMUNICATION, `vehicleLinkStateSender | Not a valid ${missing}`);
    return undefined;
  }
  noteRequest(messageType, context);
  const method = body === undefined ? httpActions.get : httpActions.post;
  try {
    return await BFFClient.sendMessage(
      new BffMessage(route, body, messageType, context, method, messagePriorities.high),
    );
  } catch (failure) {
    logger.error(
      LogFeatures.COMMUNICATION,
      'VehicleLinkSender | failed to send vehicleMessageTypes',
      failureText(failure),
    );
    showFailure(messageType, context);
    throw failure;
  }
}

function missingValue(messageType: VehicleLinkMessageType, context: object): string | undefined {
  const { code, vehicleId } = context as { code?: string; vehicleId?: number | string };
  if (messageType === types.linkVehicle && !code) return 'vehicleCode';
  if (messageType === types.unlinkVehicle && !vehicleId) return 'vehicleId';
  return undefined;
}

function showFailure(messageType: VehicleLinkMessageType, context: object): void {
  const isList = messageType === types.fetchVehicles || messageType === types.searchVehicles;
  if (isList && (context as { offset: number }).offset > 0) {
    store.dispatch({ type: companyActionTypes.setPaginationError, payload: true } satisfies CompanyAction);
  }
  store.dispatch(companyActions.setVehicleFetching(false));
  store.dispatch(linkVehicleActions.updateLoaderState(false));
}
