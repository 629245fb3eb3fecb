import type { UnknownAction } from 'redux';
import { findCurrentAction, isOutcomeOf } from '../actionRules';
import { IScheduleNotificationEventType } from '../data/scheduleConstants';
import {
  actionsOf,
  getWorkflowIds,
  ILegStatus,
  type LegEvent,
  type ScheduleAction,
  type ScheduleLeg,
  type ScheduleLegPage,
  type ScheduleMission,
} from '../data/scheduleRecords';
import type { UnreportedStep } from '../data/unreportedSteps';
import { type FeedbackSubject, type ScheduleState, scheduleStartState } from './ScheduleState';
import { type ActionUpdate, type ScheduleSliceAction, scheduleActionTypes as types } from './scheduleActions';

const { PENDING, FINISHED } = ILegStatus;
const idleFeedback = scheduleStartState.updateFeedbackApiState;

export function scheduleReducer(
  state: ScheduleState | undefined = scheduleStartState,
  unknownAction: UnknownAction,
): ScheduleState {
  const { type, payload } = unknownAction as ScheduleSliceAction;
  switch (type) {
    case types.setLegs:
      return takePage(state, payload);
    case types.setErrorMessageLegs:
      return { ...state, errorMessageLegs: payload, isLoadingLegs: false };
    case types.setisLoadingLegs:
      return { ...state, isLoadingLegs: payload };
    case types.setisLoadingMoreLegs:
      return { ...state, isLoadingMoreLegs: payload };
    case types.updateLegForNotification:
      return takeLegOfEvent(state, payload);
    case types.setNotificationPayload:
      return {
        ...state,
        notificationPayload: payload,
        isEventOverwritten: payload ? losesEvent(state, legIdOf(payload)) : state.isEventOverwritten,
      };
    case types.setNotificationEventType:
      return { ...state, notificationEventType: payload };
    case types.setShowNotificationPopup:
      return { ...state, showNotificationPopup: payload };
    case types.setOverviewLeg:
      return openLeg(state, payload);
    case types.updateTripLegStatus:
      return setLegStatus(state, payload);
    case types.updateTripActionFeedback:
      return setActionStatus(state, payload);
    case types.takeWaitingStep:
      return takeWaitingStep(state);
    case types.setRefusal:
      return { ...state, refusal: payload };
    case types.setListDue:
      return { ...state, isListDue: payload };
    case types.setUnreportedSteps:
      return { ...state, unreportedSteps: payload };
    case types.closeLeg:
      return {
        ...state,
        overviewLeg: null,
        updateFeedbackApiState: idleFeedback,
        refusal: undefined,
        isListDue: false,
      };
    case types.setNotificationExclusion:
      return { ...state, notificationExclusion: [...state.notificationExclusion, payload] };
    case types.updateFeedbackApiState:
      return { ...state, updateFeedbackApiState: { ...state.updateFeedbackApiState, ...payload } };
    case types.removeLegFromList: {
      const items = state.legs.items.filter(({ id }) => id !== payload);
      return { ...state, legs: withItems(state.legs, items, -1), deletedLegId: payload };
    }
    case types.updateOfflineLegStatus: {
      if (!state.legs.items.some((leg) => leg.showNotificationBadge)) return state;
      const items = state.legs.items.map((leg) => ({ ...leg, showNotificationBadge: false }));
      return { ...state, legs: withItems(state.legs, items) };
    }
    case types.setActionOverviewPageDetails:
      return { ...state, actionOverviewPageDetails: payload };
    case types.setAlreadyFetchedWorkflow: {
      const { workflowId, ...entry } = payload;
      const alreadyStoredWorkflow = { ...state.workflows.alreadyStoredWorkflow, [workflowId]: entry };
      return withWorkflows(state, { alreadyStoredWorkflow });
    }
    case types.removeAlreadyFetchedWorkflow: {
      const { [payload]: _removed, ...alreadyStoredWorkflow } = state.workflows.alreadyStoredWorkflow;
      return withWorkflows(state, { alreadyStoredWorkflow });
    }
    case types.setActionIdForWorkflow:
      return withWorkflows(state, { currentActionId: payload });
    case types.setCurrentWorkflowId:
      return withWorkflows(state, { currentWorkflowId: payload });
    case types.setWorkflowSession:
      return setWorkflowSession(state, payload);
    case types.setLocationForFeedback:
      return { ...state, location: payload };
    case types.setToResumeWorkflowAction:
      return { ...state, toResumeWorkflowAction: payload };
    case types.setSelectedOrderId:
      return { ...state, selectedOrderId: payload };
    case types.setSelectedLoadCarrierId:
      return { ...state, selectedLoadCarrierId: payload };
    default:
      return state;
  }
}

/** An earlier version of the app has saved fewer fields. No page of this run waits for a step of the last. */
export const scheduleTransform = {
  save: (state: ScheduleState) => state,
  load: (stored: Partial<ScheduleState>): ScheduleState =>
    takeWaitingStep({
      ...scheduleStartState,
      ...stored,
      workflows: { ...scheduleStartState.workflows, ...stored.workflows },
    }),
};

/** The office's leg with the steps of which it has still to hear. Nothing when the driver has ended it with them. */
function withOwnSteps(
  { unreportedSteps = [], updateFeedbackApiState }: ScheduleState,
  sentLeg: ScheduleLeg,
): ScheduleLeg | undefined {
  const { isLoading, subject } = updateFeedbackApiState;
  // The page that waits for the answer to a step takes it by itself, and then opens the workflow.
  const steps = unreportedSteps.filter((step) => !(isLoading && isSameStep(step, subject)));
  const leg = steps.reduce(withStep, sentLeg);
  return isThrough(leg) && !isThrough(sentLeg) ? undefined : leg;
}

const isSameStep = (step: UnreportedStep, other: FeedbackSubject | undefined) =>
  'legId' in step &&
  step.legId === other?.legId &&
  step.instanceId === other.instanceId &&
  step.status === other.status;

const isThrough = (leg: ScheduleLeg) =>
  leg.status === FINISHED || (actionsOf(leg.missions).length > 0 && !findCurrentAction(leg));

function withStep(leg: ScheduleLeg, step: UnreportedStep): ScheduleLeg {
  if ('sessionId' in step) {
    const { sessionId, isOpen } = step;
    const session = { workflowSessionId: isOpen ? sessionId : undefined };
    return withActions(leg, ({ id }) => id === sessionId, session);
  }
  const { legId, instanceId, status } = step;
  if (legId !== leg.id) return leg;
  // A later report can have arrived before an earlier one.
  if (!instanceId) return leg.status === FINISHED ? leg : { ...leg, status };
  return withActions(leg, (action) => action.instanceId === instanceId && action.status !== FINISHED, {
    status,
  });
}

function takePage(state: ScheduleState, page: ScheduleLegPage): ScheduleState {
  const { overviewLeg } = state;
  const { alreadyStoredWorkflow, workflowsToBeFetch } = state.workflows;
  const isFurtherPage = page.metadata.pagination.currentPage > 1;
  const listedLegs = (page.items ?? []).flatMap((leg) => withOwnSteps(state, leg) ?? []);
  const items = [...(isFurtherPage ? state.legs.items : []), ...listedLegs];
  const missing = items.flatMap((leg) =>
    getWorkflowIds(leg.missions, alreadyStoredWorkflow, workflowsToBeFetch),
  );
  const listed = items.find(({ id }) => id === overviewLeg?.id);
  return {
    ...withWorkflows(state, { workflowsToBeFetch: [...new Set(missing)] }),
    legs: { ...page, items },
    isLoadingLegs: false,
    isLoadingMoreLegs: false,
    isAlreadyPendingLeg: items.some(isPending),
    errorMessageLegs: '',
    isEventOverwritten: isFurtherPage && state.isEventOverwritten,
    overviewLeg: overviewLeg && listed ? { ...overviewLeg, ...listed } : overviewLeg,
  };
}

function takeLegOfEvent(state: ScheduleState, sentLeg: ScheduleLeg): ScheduleState {
  const leg = withOwnSteps(state, sentLeg);
  if (!leg) {
    return { ...state, notificationPayload: null, isEventOverwritten: losesEvent(state, sentLeg.id) };
  }
  const { CREATED, UPDATED } = IScheduleNotificationEventType;
  const { legs, overviewLeg, notificationEventType: notificationType } = state;
  const { alreadyStoredWorkflow, workflowsToBeFetch } = state.workflows;
  // An event can come twice, or after the list that has its leg already.
  const others = legs.items.filter(({ id }) => id !== leg.id);
  const isNew = notificationType === CREATED && others.length === legs.items.length;
  const items =
    notificationType === CREATED || notificationType === UPDATED
      ? [{ ...leg, showNotificationBadge: true, notificationType }, ...others]
      : legs.items;
  const waiting = items
    .filter((item) => !isPending(item))
    .sort((one, other) => (one.firstExecutionTime ?? '').localeCompare(other.firstExecutionTime ?? ''));
  return {
    ...withWorkflows(state, {
      workflowsToBeFetch: getWorkflowIds(leg.missions, alreadyStoredWorkflow, workflowsToBeFetch),
    }),
    legs: withItems(legs, [...items.filter(isPending), ...waiting], isNew ? 1 : 0),
    overviewLeg: overviewLeg && overviewLeg.id === leg.id ? { ...overviewLeg, ...leg } : overviewLeg,
    notificationPayload: null,
    isEventOverwritten: losesEvent(state, leg.id),
  };
}

const legIdOf = (event: LegEvent) => event.detail?.detail?.legId;

/** One event at a time can wait to be fetched. Whether another one is lost when this leg takes or clears that place. */
function losesEvent({ notificationPayload, isEventOverwritten }: ScheduleState, legId?: string): boolean {
  return isEventOverwritten || (notificationPayload !== null && legIdOf(notificationPayload) !== legId);
}

function openLeg(state: ScheduleState, leg: ScheduleLeg): ScheduleState {
  const { items } = state.legs;
  const ofTrip = items.filter(({ tripId }) => tripId === leg.tripId);
  const before = ofTrip[ofTrip.findIndex(({ id }) => id === leg.id) - 1];
  const canOpenLeg = !before || before.status === FINISHED;
  return {
    ...state,
    overviewLeg: { ...leg, canOpenLeg, isAlreadyOpenLeg: items.some(isPending) },
    updateFeedbackApiState: idleFeedback,
  };
}

function setLegStatus(state: ScheduleState, status: ILegStatus): ScheduleState {
  const { legs, overviewLeg } = state;
  return {
    ...state,
    isLoadingLegs: state.isLoadingLegs || status === FINISHED,
    overviewLeg: overviewLeg && { ...overviewLeg, status },
    legs: withItems(legs, change(legs.items, overviewLeg?.id, { status })),
    updateFeedbackApiState: idleFeedback,
  };
}

function setActionStatus(state: ScheduleState, update: ActionUpdate): ScheduleState {
  const { legId, missionId, actionId, status, isOffline } = update;
  const { legs, overviewLeg } = state;
  if (!overviewLeg) return { ...state, updateFeedbackApiState: idleFeedback };
  const isIt = (action: ScheduleAction, mission: ScheduleMission) =>
    mission.id === missionId && action.id === actionId;
  const { missions } = withActions(overviewLeg, isIt, { status });
  // With a network the backend ends the leg, and the next list says so.
  const isDone = isOffline && missions?.at(-1)?.status === FINISHED;
  const progress = { missions, status: isDone ? FINISHED : overviewLeg.status };
  // The list follows with a network too: it may be gone before the next list comes, and legs are opened from there.
  const items = change(legs.items, legId, progress);
  return {
    ...withWorkflows(state, { unopenedActionId: status === PENDING ? actionId : undefined }),
    overviewLeg: { ...overviewLeg, ...progress },
    legs: isDone
      ? withItems(
          legs,
          items.filter((leg) => leg.status !== FINISHED),
          -1,
        )
      : withItems(legs, items),
    updateFeedbackApiState: idleFeedback,
  };
}

/**
 * The step is in the queue and will arrive, so it counts like one without network. Otherwise the driver would take it
 * again.
 */
function takeWaitingStep(state: ScheduleState): ScheduleState {
  const { isLoading, isSuccess, subject } = state.updateFeedbackApiState;
  // The app can be ended between the answer and the page that takes it.
  const isUntaken =
    isSuccess && subject && state.overviewLeg && isOutcomeOf(subject, subject, state.overviewLeg);
  if (!isLoading && !isUntaken) return state;
  const idle = { ...state, updateFeedbackApiState: idleFeedback };
  if (!subject || subject.legId !== state.overviewLeg?.id) return idle;
  const { legId, instanceId, status } = subject;
  if (!instanceId) return setLegStatus(state, status);
  for (const { id: missionId, actions } of state.overviewLeg.missions ?? []) {
    const action = actions?.find((one) => one.instanceId === instanceId && one.status !== FINISHED);
    if (action)
      return setActionStatus(state, { legId, missionId, actionId: action.id, status, isOffline: true });
  }
  return idle;
}

function setWorkflowSession(last: ScheduleState, isOpen: boolean): ScheduleState {
  const state = withWorkflows(last, { unopenedActionId: undefined });
  const { legs, overviewLeg } = state;
  if (!overviewLeg) return state;
  const { currentActionId } = state.workflows;
  const session = { workflowSessionId: isOpen ? currentActionId : undefined };
  const { missions } = withActions(overviewLeg, ({ id }) => id === currentActionId, session);
  return {
    ...state,
    overviewLeg: { ...overviewLeg, missions },
    legs: withItems(legs, change(legs.items, overviewLeg.id, { missions })),
  };
}

/** A mission is done when the last of its actions is. */
function withActions<Leg extends ScheduleLeg>(
  leg: Leg,
  isIt: (action: ScheduleAction, mission: ScheduleMission) => boolean,
  fields: Partial<ScheduleAction>,
): Leg {
  const missions = leg.missions?.map((mission): ScheduleMission => {
    const { actions = [] } = mission;
    const change = (action: ScheduleAction) => (isIt(action, mission) ? { ...action, ...fields } : action);
    const last = actions.at(-1);
    const isDone = fields.status === FINISHED && last && isIt(last, mission);
    return { ...mission, actions: actions.map(change), status: isDone ? FINISHED : mission.status };
  });
  return { ...leg, missions };
}

const isPending = ({ status }: ScheduleLeg) => status === PENDING;

function change<Item extends { id: string }>(
  items: readonly Item[],
  id: string | undefined,
  fields: Partial<NoInfer<Item>>,
): Item[] {
  return items.map((item) => (item.id === id ? { ...item, ...fields } : item));
}

function withItems(page: ScheduleLegPage, items: readonly ScheduleLeg[], countChange = 0): ScheduleLegPage {
  const { pagination } = page.metadata;
  const totalCount = pagination.totalCount + countChange;
  return { ...page, items, metadata: { ...page.metadata, pagination: { ...pagination, totalCount } } };
}

function withWorkflows(state: ScheduleState, fields: Partial<ScheduleState['workflows']>): ScheduleState {
  return { ...state, workflows: { ...state.workflows, ...fields } };
}
