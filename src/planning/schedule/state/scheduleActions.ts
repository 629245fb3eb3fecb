import type { IScheduleNotificationEventType } from '../data/scheduleConstants';
import type { ILegStatus, LegEvent, ScheduleLeg, ScheduleLegPage } from '../data/scheduleRecords';
import type { WaitingEvents } from '../waitingEvents';
import type { FeedbackApiState, FeedbackSubject, NotificationExclusion } from './ScheduleState';

export const scheduleActionTypes = {
  setLegs: 'SET_LEGS',
  setErrorMessageLegs: 'SET_ERROR_MESSAGE_LEGS',
  setisLoadingLegs: 'SET_IS_LOADING_LEGS',
  setisLoadingMoreLegs: 'SET_IS_LOADING_MORE_LEGS',
  setNotificationPayload: 'SET_NOTIFICATION_PAYLOAD',
  settleEvents: 'SETTLE_EVENTS',
  setShowNotificationPopup: 'SET_SHOW_NOTIFICATION_POPUP',
  setNotificationEventType: 'SET_NOTIFICATION_EVENT_TYPE',
  updateLegForNotification: 'UPDATE_LEG_FOR_NOTIFICATION',
  setOverviewLeg: 'SET_LEG_FOR_OVERVIEW_PAGE',
  setNotificationExclusion: 'SET_NOTIFICATION_EXCLUSION',
  updateFeedbackApiState: 'UPDATE_FEEDBACK_API_STATE',
  updateTripLegStatus: 'UPDATE_TRIP_LEG_STATUS',
  updateTripActionFeedback: 'UPDATE_TRIP_ACTION_FEEDBACK',
  leaveStep: 'LEAVE_STEP',
  goOnUnanswered: 'GO_ON_UNANSWERED',
  takeRefusal: 'TAKE_REFUSAL',
  showStoredLegs: 'SHOW_STORED_LEGS',
  closeLeg: 'CLOSE_LEG',
  removeLegFromList: 'REMOVE_LEG_FROM_LIST',
  // The leading blank is part of the name.
  updateOfflineLegStatus: ' UPDATE_OFFLINE_LEG_STATUS',
  setActionOverviewPageDetails: 'SET_ACTION_OVERVIEW_PAGE_DETAILS',
  setAlreadyFetchedWorkflow: 'SET_ALREADY_FETCHED_WORKFLOW',
  setActionIdForWorkflow: 'SET_ACTION_ID_FOR_WORKFLOW',
  setCurrentWorkflowId: 'SET_CURRENT_WORKFLOW_ID',
  setWorkflowSession: 'SET_WORKFLOW_SESSION',
  setStuckWorkflow: 'SET_STUCK_WORKFLOW',
  removeAlreadyFetchedWorkflow: 'REMOVE_ALREADY_FETCHED_WORKFLOW',
  setLocationForFeedback: 'SET_LOCATION_FOR_FEEDBACK',
  setToResumeWorkflowAction: 'SET_TO_RESUME_WORKFLOW_ACTION',
  setSelectedOrderId: 'SET_SELECTED_ORDER_ID',
  setSelectedLoadCarrierId: 'SET_SELECTED_LOAD_CARRIER_ID',
} as const;

const types = scheduleActionTypes;

/** The new status of an action in the open leg. */
export interface ActionUpdate {
  legId: string;
  missionId: string;
  actionId: string;
  status: ILegStatus;
  isOffline: boolean;
}

const action = <Type extends string, Payload>(type: Type, payload: Payload) => ({ type, payload });

export const scheduleActions = {
  setLegs: (page: ScheduleLegPage) => action(types.setLegs, page),
  setErrorMessageLegs: (text: string) => action(types.setErrorMessageLegs, text),
  setisLoadingLegs: (isLoading: boolean) => action(types.setisLoadingLegs, isLoading),
  setisLoadingMoreLegs: (isLoading: boolean) => action(types.setisLoadingMoreLegs, isLoading),
  /** Lets an event wait until its leg is fetched. With null, no event waits any more. */
  setNotificationPayload: (event: LegEvent | null) => action(types.setNotificationPayload, event),
  /** The office has answered a request that was sent after these events. */
  settleEvents: (events: WaitingEvents) => action(types.settleEvents, events),
  setShowNotificationPopup: (isShown: boolean) => action(types.setShowNotificationPopup, isShown),
  setNotificationEventType: (type: IScheduleNotificationEventType) =>
    action(types.setNotificationEventType, type),
  updateLegForNotification: (leg: ScheduleLeg) => action(types.updateLegForNotification, leg),
  setOverviewLeg: (leg: ScheduleLeg) => action(types.setOverviewLeg, leg),
  setNotificationExclusion: (entry: NotificationExclusion) => action(types.setNotificationExclusion, entry),
  updateFeedbackApiState: (fields: Partial<FeedbackApiState>) => action(types.updateFeedbackApiState, fields),
  /** The driver has left the page that waits for the answer to his last step. */
  leaveStep: () => action(types.leaveStep, {}),
  /**
   * Ends the waiting for the answer to this step, if it is the last one. Only for a step that is saved with its report,
   * and so will arrive.
   */
  goOnUnanswered: (step: Partial<FeedbackSubject>) => action(types.goOnUnanswered, step),
  /** Sets the status of the open leg. */
  updateTripLegStatus: (status: ILegStatus) => action(types.updateTripLegStatus, status),
  updateTripActionFeedback: (update: ActionUpdate) => action(types.updateTripActionFeedback, update),
  /** The office has refused this step. */
  takeRefusal: (step: FeedbackSubject) => action(types.takeRefusal, step),
  /** For an office that does not answer. The text is shown if trips were never loaded. */
  showStoredLegs: (text: string) => action(types.showStoredLegs, text),
  closeLeg: () => action(types.closeLeg, {}),
  removeLegFromList: (legId: string) => action(types.removeLegFromList, legId),
  /** Removes the tags "New" and "Updated" from the list. */
  updateOfflineLegStatus: () => action(types.updateOfflineLegStatus, {}),
  setActionOverviewPageDetails: (actionId: string, missionId: string) =>
    action(types.setActionOverviewPageDetails, { actionId, missionId }),
  setAlreadyFetchedWorkflow: (workflowId: string, questionPathId: number, versionId: number) =>
    action(types.setAlreadyFetchedWorkflow, { workflowId, questionPathId, versionId }),
  setActionIdForWorkflow: (actionId: string) => action(types.setActionIdForWorkflow, actionId),
  setCurrentWorkflowId: (workflowId: string) => action(types.setCurrentWorkflowId, workflowId),
  /**
   * Notes that the workflow of the current action has begun, or is completed. The backend tells that only with the next
   * list.
   */
  setWorkflowSession: (isOpen: boolean) => action(types.setWorkflowSession, isOpen),
  /** Notes that the workflow of the action could not be opened. */
  setStuckWorkflow: (actionId: string) => action(types.setStuckWorkflow, actionId),
  removeAlreadyFetchedWorkflow: (workflowId: string) =>
    action(types.removeAlreadyFetchedWorkflow, workflowId),
  setLocationForFeedback: (x: number, y: number) => action(types.setLocationForFeedback, { x, y }),
  setToResumeWorkflowAction: (actionStatus: ILegStatus, sendRequest: boolean) =>
    action(types.setToResumeWorkflowAction, { actionStatus, sendRequest }),
  setSelectedOrderId: (orderId: string) => action(types.setSelectedOrderId, orderId),
  setSelectedLoadCarrierId: (loadCarrierId: string) => action(types.setSelectedLoadCarrierId, loadCarrierId),
};

export type ScheduleSliceAction = ReturnType<(typeof scheduleActions)[keyof typeof scheduleActions]>;
