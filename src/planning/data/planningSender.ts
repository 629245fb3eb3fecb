import { BFFClient } from '@/core/bff/BFFClient';
import { BffMessage, messagePriorities } from '@/core/bff/BffMessage';
import type { HttpResponse } from '@/core/bff/HttpResponse';
import { httpActions, httpStatusCodes } from '@/core/bff/HttpResponse';
import { staysInQueue } from '@/core/bff/sendFailures';
import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import { boundStore } from '@/core/store/boundStore';
import { takeTurns } from '@/core/utils/promises';
import {
  getPlanningRequest,
  type PlanningRequestDetails,
  type PlanningRequestItem,
} from './getPlanningRequest';
import { planningMessageTypes } from './PlanningMessage';

const { requestSyncPlanning, createPlanningStatus } = planningMessageTypes;

/** A token that ran out on the way is renewed for requests of the queue only. */
const isForQueue = ({ statusCode }: HttpResponse) =>
  staysInQueue(statusCode) || statusCode === httpStatusCodes.unAuthorized;

/** "Finished" must not overtake the "started" of the same work. */
const turnsOfRoutes = new Map<string, ReturnType<typeof takeTurns>>();

function inTurnOf(route: string): ReturnType<typeof takeTurns> {
  const turns = turnsOfRoutes.get(route) ?? takeTurns();
  turnsOfRoutes.set(route, turns);
  return turns;
}

/**
 * Tells the backend what the driver does with the planning, or asks for all of it. Resolves with the answer, or with
 * nothing when there is none: a report then waits in the queue. Rejects for other types only.
 */
export async function planningSender(
  messageType: string,
  item: PlanningRequestItem,
  isStart?: boolean,
  position?: PlanningRequestDetails['position'],
  action?: PlanningRequestDetails['action'],
  time?: PlanningRequestDetails['time'],
): Promise<HttpResponse | undefined> {
  const linkedVehicleId = boundStore()?.getState().auth.vehicle?.id;
  const details = { linkedVehicleId, isStart, position, action, time };
  const request = getPlanningRequest(messageType, item, details);
  if (!request) throw new Error('planningSender | unknown message type: ');
  const { route } = request;
  const body = JSON.stringify(request.body);
  const send = (type: string) => {
    const { post } = httpActions;
    return BFFClient.sendMessage(new BffMessage(route, body, type, item, post, messagePriorities.normal));
  };
  if (messageType === requestSyncPlanning) return send(messageType).catch(logFailure);
  return inTurnOf(route)(async () => {
    if (!(await isReportWaiting())) {
      const response = await send(messageType).catch(logFailure);
      if (response && !isForQueue(response)) return response;
    }
    await send(createPlanningStatus).catch(logFailure);
    return undefined;
  });
}

/** Later reports join the one that waits, or the backend would hear of them first. */
async function isReportWaiting(): Promise<boolean> {
  try {
    return await BFFClient.isWaiting(createPlanningStatus);
  } catch (error) {
    logFailure(error);
    return false;
  }
}

function logFailure(error: unknown): undefined {
  logger.error(LogFeatures.COMMUNICATION, 'plannningSender | error', error);
}
