/*
 * Builds and sends the requests about vehicles, and asks for the driver's status again when an
 * answer leaves his vehicle unclear. A request passes from its builder in `requests` through a
 * check for missing values to `BFFClient`, and both a response and a failure go to `followUp`.
 * That function keeps one timer and one counter for all requests, and its timer calls the sender
 * again with a status request, which closes the loop. A failure also resets the loading state in
 * the store and reaches the caller.
 */
import { BFFClient } from '@/core/bff/BFFClient';
import { BffMessage, messagePriorities } from '@/core/bff/BffMessage';
import { bffTimes } from '@/core/bff/bffTimes';
import { driverBFFRoutes } from '@/core/bff/driverBFFRoutes';
import { type HttpResponse, httpActions } from '@/core/bff/HttpResponse';
import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import { store } from '@/core/store/store';
import { failureText } from '@/core/utils/failures';
import { currentSession } from '@/signin/currentSession';
import { companyActions } from '@/signin/state/companyActions';
import { type CompanyAction, companyActionTypes } from '@/signin/state/companyReducer';
import { isTooLate, noteAnswer, noteRequest } from './lateAnswers';
import { linkVehicleActions } from './state/linkVehicleActions';
import { isAnswered, tellsVehicle, vehicleLinkMessageTypes as types } from './vehicleLinkMessageTypes';
import type { VehicleLinkContexts, VehicleLinkMessageType } from './vehicleLinkTypes';

interface Request {
  route: string;
  /** Without a body the request is a GET. */
  body?: string;
}

const post = (route: string, body: string): Request => ({ route, body });

/** Milliseconds. Short, since the driver can do nothing else while his vehicle is being linked by its code. */
const longestLink = 30_000;

const requests: {
  readonly [Type in VehicleLinkMessageType]: (context: VehicleLinkContexts[Type]) => Request;
} = {
  FETCH_VEHICLES: ({ payload, offset }) =>
    post(driverBFFRoutes.getVehiclesForOrganisation(offset), JSON.stringify(payload)),
  LINK_VEHICLE: (context) => post(driverBFFRoutes.linkVehicle, getVehicleLinkBody(context)),
  UNLINK_VEHICLE: (context) => post(driverBFFRoutes.unlinkVehicle, getVehicleUnlinkBody(context)),
  // Same route and body as `UNLINK_VEHICLE`, but `missingValue` demands no vehicle id here.
  // Without one the body is `{}`.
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
 * Sends a request about vehicles. `VehicleLinkReceiver` handles the answer before the promise resolves with it. Only
 * the unlink of the older platform can wait in the queue.
 */
export async function vehicleLinkStateSender<Type extends VehicleLinkMessageType>(
  messageType: Type,
  context: VehicleLinkContexts[Type],
): Promise<HttpResponse | undefined> {
  // `hasOwn` also turns away inherited names such as `toString`, which a plain lookup would find.
  if (!Object.hasOwn(requests, messageType)) {
    throw new Error(`vehicleLinkSender | unknown message type: ${messageType}`);
  }
  const { route, body } = requests[messageType](context);
  // Checked before the request is noted or the timer cleared, so a refused request leaves a
  // planned retry in place.
  const missing = missingValue(messageType, context);
  if (missing) {
    logger.warn(LogFeatures.COMMUNICATION, `vehicleLinkStateSender | Not a valid ${missing}`);
    return undefined;
  }
  noteRequest(messageType, context);
  // This request asks about the vehicle itself, so the planned status request is no longer needed.
  if (tellsVehicle(messageType)) clearTimeout(nextTry);
  const method = body === undefined ? httpActions.get : httpActions.post;
  const message = new BffMessage(route, body, messageType, context, method, messagePriorities.high);
  if (messageType === types.linkVehicle) message.answerLimit = longestLink;
  try {
    const response = await BFFClient.sendMessage(message);
    if (response) followUp(messageType, context, response);
    return response;
  } catch (failure) {
    // Called without a response, which counts as an unclear answer and raises `tries`.
    followUp(messageType, context);
    logger.error(
      LogFeatures.COMMUNICATION,
      'VehicleLinkSender | failed to send vehicleMessageTypes',
      failureText(failure),
    );
    showFailure(messageType, context);
    throw failure;
  }
}

let nextTry: ReturnType<typeof setTimeout> | undefined;
let tries = 0;

/**
 * Asks for the driver's status after a request about his vehicle without a clear answer, again and again until there is
 * one: a link may have been made all the same, and nothing else would tell the app. Also asks when the network returns.
 */
function followUp(messageType: VehicleLinkMessageType, context: object, response?: HttpResponse): void {
  // A late answer must leave before the timer is touched, or it would cancel the retry planned for
  // a newer request.
  if (!tellsVehicle(messageType) || isTooLate(messageType, context)) return;
  clearTimeout(nextTry);
  // Each unclear answer in a row doubles the wait: after the first, `tries` is 1 and the wait is
  // `retryWait` times 2, after the third times 8, up to `nextTryAfter`.
  tries = response && isAnswered(response) ? 0 : tries + 1;
  if (tries === 0) {
    noteAnswer(context);
    return;
  }
  // Remembered now and compared when the timer fires, so that a retry planned in one session is
  // dropped in another.
  const session = currentSession();
  nextTry = setTimeout(
    () => {
      const { auth, device } = store.getState();
      if (session !== currentSession() || !device.isConnected) return;
      // A failed call has already been logged and passed to `followUp` by the sender, so the
      // rejection needs no more handling here.
      vehicleLinkStateSender(types.getDriverStatus, { driverId: auth.driverId }).catch(() => undefined);
    },
    Math.min(bffTimes.retryWait * 2 ** tries, bffTimes.nextTryAfter),
  );
}

/**
 * An id of 0 or an empty code also counts as missing. Other message types are never refused here.
 */
function missingValue(messageType: VehicleLinkMessageType, context: object): string | undefined {
  const { code, vehicleId } = context as { code?: string; vehicleId?: number | string };
  if (messageType === types.linkVehicle && !code) return 'vehicleCode';
  if (messageType === types.unlinkVehicle && !vehicleId) return 'vehicleId';
  return undefined;
}

function showFailure(messageType: VehicleLinkMessageType, context: object): void {
  const isList = messageType === types.fetchVehicles || messageType === types.searchVehicles;
  // An offset above 0 means a further page of a list, the only case that sets the pagination
  // error.
  if (isList && (context as { offset: number }).offset > 0) {
    store.dispatch({ type: companyActionTypes.setPaginationError, payload: true } satisfies CompanyAction);
  }
  store.dispatch(companyActions.setVehicleFetching(false));
  store.dispatch(linkVehicleActions.updateLoaderState(false));
}

function getVehicleLinkBody({ code }: VehicleLinkContexts['LINK_VEHICLE']): string {
  return JSON.stringify({ vehicleCode: code, customerId: 1 });
}

/**
 * `sessionId` and `forceLogoutData` are not sent; they stay in the context that goes along with
 * the message.
 */
function getVehicleUnlinkBody({ vehicleId }: VehicleLinkContexts['UNLINK_VEHICLE']): string {
  return JSON.stringify({ vehicleId });
}

function getQilVehicleLinkBody(context: VehicleLinkContexts['LINK_QIL_VEHICLE']): string {
  const { organizationId, assetId, driverId, asyncCall } = context;
  return JSON.stringify({ organizationId, assetId, driverId, asyncCall });
}

function getLoglineBody(context: VehicleLinkContexts['LOG_LINE']): string {
  const { vehicleId, type, dateTime, feature, line } = context;
  return JSON.stringify({ vehicleId, type, dateTime, feature, line });
}
