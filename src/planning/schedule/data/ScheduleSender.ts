import { BFFClient } from '@/core/bff/BFFClient';
import { BffMessage, messagePriorities } from '@/core/bff/BffMessage';
import { driverBFFRoutes } from '@/core/bff/driverBFFRoutes';
import { httpActions } from '@/core/bff/HttpResponse';
import type { TimedReport } from '@/core/bff/timedReports';
import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import { i18n } from '@/core/startup/i18n';
import { steps } from '@/core/store/saving/steps';
import { selectIsOffline } from '@/core/store/selectors';
import { store } from '@/core/store/store';
import type { ILocationValidity } from '@/questionpath/reports/questionPathSenderV2';
import type { FeedbackSubject } from '../state/ScheduleState';
import { scheduleActions } from '../state/scheduleActions';
import {
  type ActionUpdateFrom,
  ScheduleMessageTypes as types,
  UpdateFeedbackAPIUpdateType,
} from './scheduleConstants';
import type { ILegStatus } from './scheduleRecords';

export interface ScheduleFeedbackBody extends TimedReport {
  driverId: string;
  assetId: string;
  status: ILegStatus;
  location: { x: number; y: number; validity: ILocationValidity };
}

/** Comes back with the answer. */
export interface ScheduleContext extends Partial<FeedbackSubject> {
  updateActionFrom?: ActionUpdateFrom;
  /** How many steps the driver had taken when a question was asked. */
  stepsBefore?: number;
}

let stepsTaken = 0;

/** Whether the driver has taken a step since this was asked. The answer would take it back. */
export const isOvertaken = ({ stepsBefore = stepsTaken }: ScheduleContext): boolean =>
  stepsBefore !== stepsTaken;

type LegIds = { tripId: string; legId: string };
type ActionIds = LegIds & { missionId: string; instanceId: string };
type PageOfLegs = { limit: number; offset: number; sort: string; assetId?: string };
type Feedback = [body: ScheduleFeedbackBody, updateActionFrom: ActionUpdateFrom];

type ScheduleRequest =
  | [messageType: typeof types.getScheduleLegs, driverId: string, routeParams: PageOfLegs]
  | [messageType: typeof types.setLegForNotification, driverId: string, routeParams: LegIds]
  | [messageType: typeof types.getWorkflowById, driverId: string, routeParams: { workflowId: string }]
  | [messageType: typeof types.updateTripLegFeedback, driverId: string, routeParams: LegIds, ...Feedback]
  | [
      messageType: typeof types.updateTripActionFeedback,
      driverId: string,
      routeParams: ActionIds,
      ...Feedback,
    ];

export const listErrorText = () =>
  i18n.t('schedule.trip.fetching.leg.api.error', 'Something went wrong while trying to fetch trip data.');

/** Resolves when a question is answered or a feedback stands in the queue. A failure to send is logged. */
export async function ScheduleSender(...request: ScheduleRequest): Promise<void> {
  const [messageType, , routeParams, body, updateActionFrom] = request;
  const route = routeOf(request);
  const method = body ? httpActions.put : httpActions.get;
  const text = body && JSON.stringify(body);
  const { legId, instanceId } = routeParams as ActionIds;
  const subject = body && { legId, instanceId, status: body.status };
  if (subject) stepsTaken += 1;
  const context: ScheduleContext = subject ? { updateActionFrom, ...subject } : { stepsBefore: stepsTaken };
  logger.info(LogFeatures.SCHEDULE, 'ScheduleSender | ', `${method} ${route} `, text ?? '');
  try {
    await BFFClient.sendMessage(
      new BffMessage(route, text, messageType, context, method, messagePriorities.high),
    );
  } catch (error) {
    logger.error(LogFeatures.SCHEDULE, 'ScheduleSender | error when trying to send message ', error);
    if (messageType === types.getScheduleLegs) endLoading();
    if (!subject) return;
    // Saved before the driver sees the step accepted.
    await steps.saveSoFar();
    acceptWithoutNetwork(subject, updateActionFrom);
  }
}

function routeOf([messageType, driverId, routeParams]: ScheduleRequest): string {
  switch (messageType) {
    case types.getScheduleLegs: {
      const { assetId, ...page } = routeParams;
      return assetId
        ? driverBFFRoutes.getLegsByAssetId({ driverId, assetId, ...page })
        : driverBFFRoutes.getLegs({ driverId, ...page });
    }
    case types.setLegForNotification:
      return driverBFFRoutes.getLegByLegId(routeParams);
    case types.getWorkflowById:
      return driverBFFRoutes.fetchWorkflowById(routeParams.workflowId);
    case types.updateTripLegFeedback:
      return driverBFFRoutes.updateTripLegFeedback(routeParams);
    case types.updateTripActionFeedback:
      return driverBFFRoutes.updateTripActionFeedback(routeParams);
  }
}

/** No answer will come. The trips loaded last show again; an error text would hide them. */
export function endLoading(): void {
  const { isLoadingLegs, legs } = store.getState().schedule;
  store.dispatch(scheduleActions.setisLoadingMoreLegs(false));
  if (!isLoadingLegs) return;
  store.dispatch(scheduleActions.setErrorMessageLegs(legs.items.length > 0 ? '' : listErrorText()));
}

/** The feedback waits in the queue, and the driver goes on with his work. */
function acceptWithoutNetwork(subject: FeedbackSubject, updateActionFrom?: ActionUpdateFrom): void {
  if (!selectIsOffline(store.getState())) return;
  const { ACTION, LEG } = UpdateFeedbackAPIUpdateType;
  store.dispatch(
    scheduleActions.goOnUnanswered({
      type: subject.instanceId === undefined ? LEG : ACTION,
      updateActionFrom,
      subject,
    }),
  );
}
