/** `navigation/queuedMessageTypes.ts` names the types that wait in the queue until the backend has answered. */
export const ScheduleMessageTypes = {
  getScheduleLegs: 'GET_SCHEDULE_LEGS',
  setLegForNotification: 'SET_LEG_FOR_NOTIFICATION',
  updateTripLegFeedback: 'UPDATE_TRIP_LEG_FEEDBACK',
  updateTripActionFeedback: 'UPDATE_TRIP_ACTION_FEEDBACK',
  getWorkflowById: 'GET_WORKFLOW_BY_ID',
} as const;

/** The hints that a driver can silence with "Don't show again". */
export const notificationTypes = {
  TRIP_HAS_TO_BE_STARTED: 'trip_has_to_be_started',
  TRIP_ACTIVITIES_DONE: 'trip_activities_done',
  ASSET_HAS_TO_BE_ASSIGNED: 'asset_has_to_be_assigned',
  FINISH_OPEN_TRIP: 'finish_open_trip',
  FINISH_OPEN_MISSION: 'finish_open_mission',
  WRONG_ASSET_ASSIGNED: 'wrong_asset_assigned',
  FINISH_PREVIOUS_LEG_OF_SAME_TRIP: 'finish_previous_leg_of_same_trip',
  DRIVESTATE_IS_DRIVING: 'drive_state_driving',
} as const;
export type HintType = (typeof notificationTypes)[keyof typeof notificationTypes];

/** The id that the backend sends for an action without a workflow. */
export const EMPTY_WORKFLOW_ID = '00000000-0000-0000-0000-000000000000';

export const UpdateFeedbackAPIUpdateType = { ACTION: 'action', LEG: 'leg' } as const;
export type UpdateFeedbackAPIUpdateType =
  (typeof UpdateFeedbackAPIUpdateType)[keyof typeof UpdateFeedbackAPIUpdateType];

/** The page that sent a feedback. */
export const ActionUpdateFrom = { LEG_PAGE: 'leg_page', ACTION_PAGE: 'action_page' } as const;
export type ActionUpdateFrom = (typeof ActionUpdateFrom)[keyof typeof ActionUpdateFrom];

export const IScheduleNotificationEventType = {
  CREATED: 'created',
  UPDATED: 'updated',
  DELETED: 'removed',
} as const;
export type IScheduleNotificationEventType =
  (typeof IScheduleNotificationEventType)[keyof typeof IScheduleNotificationEventType];
