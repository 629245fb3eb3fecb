export const planningMessageTypes = {
  requestSyncPlanning: 'REQUEST_SYNC_PLANNING',
  replyOnSyncPlanning: 'REPLY_ON_SYNC_PLANNING',
  /** Waits in the queue until the backend has taken it. */
  createPlanningStatus: 'CREATE_PLANNING_STATUS',
  startTrips: 'START_TRIPS',
  startPlaces: 'START_PLACES',
  stopTrips: 'STOP_TRIPS',
  stopPlaces: 'STOP_PLACES',
  startConsultation: 'START_CONSULTATION',
  createPlanningItem: 'CREATE_PLANNING_ITEM',
  discardActivity: 'DISCARD_ACTIVITY',
} as const;
