import {
  ActionUpdateFrom,
  type HintType,
  type IScheduleNotificationEventType,
  UpdateFeedbackAPIUpdateType,
} from '../data/scheduleConstants';
import {
  ILegStatus,
  type OpenLeg,
  type ScheduleLegPage,
  type StoredWorkflows,
} from '../data/scheduleRecords';
import type { OwnStep } from '../ownSteps';
import type { WaitingEvents } from '../waitingEvents';

/** What a feedback is about. Its answer may come hours later, out of the queue. */
export interface FeedbackSubject {
  legId: string;
  /** The action's `instanceId`; absent for the leg itself. */
  instanceId?: string;
  status: ILegStatus;
}

export interface FeedbackApiState {
  isLoading: boolean;
  error: string;
  isSuccess: boolean;
  /** The driver goes on as if the feedback had succeeded, since the office has not answered yet. */
  isUnanswered?: boolean;
  type: UpdateFeedbackAPIUpdateType;
  /** The page that waits for the answer. Absent once the driver has left it. */
  updateActionFrom?: ActionUpdateFrom;
  subject?: FeedbackSubject;
}

/** A hint for which this driver has chosen "Don't show again". */
export interface NotificationExclusion {
  type: HintType;
  driverId: string;
}

export interface ScheduleState {
  legs: ScheduleLegPage;
  errorMessageLegs: string;
  isLoadingLegs: boolean;
  isLoadingMoreLegs: boolean;
  waitingEvents: WaitingEvents;
  /** The events whose legs have a tag in the list, until the driver has left it. */
  taggedEvents: WaitingEvents;
  showNotificationPopup: boolean;
  notificationExclusion: readonly NotificationExclusion[];
  notificationEventType: IScheduleNotificationEventType | null;
  overviewLeg: OpenLeg | null;
  /** The state of the last feedback. */
  updateFeedbackApiState: FeedbackApiState;
  /** The log of all steps that the driver has taken in his trips. */
  ownSteps: readonly OwnStep[];
  actionOverviewPageDetails: { actionId: string | null; missionId: string | null };
  isAlreadyPendingLeg: boolean;
  workflows: {
    alreadyStoredWorkflow: StoredWorkflows;
    workflowsToBeFetch: readonly string[];
    /** The action whose workflow is running. Its id names the session at the backend. */
    currentActionId: string;
    /** The leg of that action. */
    currentLeg?: { tripId: string; legId: string };
    /** A workflow of the version whose texts are loaded. */
    currentWorkflowId: string;
    /** An action that was started, but whose workflow has not been opened yet. The office has no session for it. */
    unopenedActionId?: string;
    /** An action whose workflow could not be opened, and which can be finished without it. */
    stuckActionId?: string;
  };
  /** Longitude and latitude; 0 before the first fix. */
  location: { x: number; y: number };
  /** With `sendRequest`, the action's page finishes the action without asking. */
  toResumeWorkflowAction: { actionStatus: ILegStatus; sendRequest: boolean };
  deletedLegId: string;
  selectedOrderId: string;
  selectedLoadCarrierId: string;
}

export const scheduleStartState: ScheduleState = {
  legs: {
    items: [],
    metadata: {
      pagination: {
        currentPage: 0,
        limit: 10,
        nextOffset: 0,
        offset: 0,
        pageCount: 0,
        previousOffset: 0,
        totalCount: 0,
      },
      sortedBy: [{ field: '', order: 'ASC' }],
    },
  },
  errorMessageLegs: '',
  isLoadingLegs: true,
  isLoadingMoreLegs: true,
  waitingEvents: [],
  taggedEvents: [],
  showNotificationPopup: false,
  notificationExclusion: [],
  notificationEventType: null,
  overviewLeg: null,
  updateFeedbackApiState: {
    isLoading: false,
    error: '',
    isSuccess: false,
    type: UpdateFeedbackAPIUpdateType.LEG,
    updateActionFrom: ActionUpdateFrom.LEG_PAGE,
  },
  ownSteps: [],
  actionOverviewPageDetails: { actionId: null, missionId: null },
  isAlreadyPendingLeg: true,
  workflows: {
    alreadyStoredWorkflow: {},
    workflowsToBeFetch: [],
    currentActionId: '',
    currentWorkflowId: '',
  },
  location: { x: 0, y: 0 },
  toResumeWorkflowAction: { actionStatus: ILegStatus.CREATED, sendRequest: false },
  deletedLegId: '',
  selectedOrderId: '',
  selectedLoadCarrierId: '',
};
