import type { PlanningStatus } from '@/planningstore/PlanningStatus';

/** `navigation/queuedMessageTypes.ts` names the types that wait in the queue until the backend has answered. */
export const planningMessageTypes = {
  requestSyncPlanning: 'REQUEST_SYNC_PLANNING',
  replyOnSyncPlanning: 'REPLY_ON_SYNC_PLANNING',
  createPlanningStatus: 'CREATE_PLANNING_STATUS',
  startTrips: 'START_TRIPS',
  startPlaces: 'START_PLACES',
  stopTrips: 'STOP_TRIPS',
  stopPlaces: 'STOP_PLACES',
  startConsultation: 'START_CONSULTATION',
  createPlanningItem: 'CREATE_PLANNING_ITEM',
  discardActivity: 'DISCARD_ACTIVITY',
} as const;

/** A trip, place, job or product as the office sends it. Its fields depend on its level. */
export interface SentPlanningItem {
  PlanningId: number;
  PlanningLevelId?: number;
  ParentId?: number;
  JobId?: number;
  Displaytext?: string;
  Status?: PlanningStatus;
  [field: string]: unknown;
}

export interface PlanningFieldUpdate {
  FieldId: number;
  Value: string | number | null;
}

export interface PlanningItemUpdate {
  PlanningId: number;
  UpdatePlanningFields?: readonly PlanningFieldUpdate[] | null;
}

type FourLists<Item> = Record<'Trips' | 'Places' | 'Jobs' | 'Products', readonly Item[]>;

/** New items, and new versions of stored ones. */
export interface PlanningInsertMessage {
  Type: 'PlanningV4';
  Message: FourLists<SentPlanningItem>;
}

export interface PlanningUpdateMessage {
  Type: 'PlanningUpdateItem';
  Message: Partial<FourLists<PlanningItemUpdate>>;
}

export interface PlanningDeleteMessage {
  Type: 'PlanningDelete';
  Message: { Items?: readonly { PlanningLevelId: number; PlanningId: number }[] };
}

export type PlanningMessage =
  | PlanningInsertMessage
  | PlanningUpdateMessage
  | PlanningDeleteMessage
  | { Type: 'PlanningStatusUpdate'; Message?: unknown };
