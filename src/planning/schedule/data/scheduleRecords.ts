import { isPlainRecord } from 'component-kit/utils/isPlainRecord';
import { EMPTY_WORKFLOW_ID, type IScheduleNotificationEventType } from './scheduleConstants';

/** The status of a leg, a mission or an action. */
export const ILegStatus = {
  CREATED: 'created',
  PENDING: 'pending',
  FINISHED: 'finished',
  CANCELLED: 'cancelled',
} as const;
export type ILegStatus = (typeof ILegStatus)[keyof typeof ILegStatus];

export const IActionType = {
  LOADING: 'loading',
  UNLOADING: 'unloading',
  COUPLING: 'coupling',
  UNCOUPLING: 'uncoupling',
  DISCONNECT: 'disconnect',
  CONNECT: 'connect',
} as const;
export type IActionType = (typeof IActionType)[keyof typeof IActionType];

/** What a driver calls a trip. The backend may leave out every list of these records. */
export interface ScheduleLeg {
  id: string;
  /** The legs of one trip are done one after the other. */
  tripId: string;
  name?: string;
  status: ILegStatus;
  firstExecutionTime?: string;
  /** Empty if any vehicle may do the leg. */
  assetId?: string;
  asset?: { licensePlate?: string };
  /** Empty if any driver may do the leg. */
  driverId?: string;
  canExecute?: boolean;
  comment?: string;
  missions?: readonly ScheduleMission[];
  /** This field and the next are set by the app, on a leg that came with an event. */
  showNotificationBadge?: boolean;
  notificationType?: IScheduleNotificationEventType | null;
}

/** The leg on the detail page. The first two fields are as they were in the list when the page was opened. */
export interface OpenLeg extends ScheduleLeg {
  canOpenLeg: boolean;
  isAlreadyOpenLeg: boolean;
  /** The office has withdrawn the leg, and has not planned it again since. */
  isWithdrawn?: boolean;
}

/** A stop of a leg. */
export interface ScheduleMission {
  id: string;
  name?: string;
  executionTime?: string;
  status: ILegStatus;
  comment?: string;
  place?: SchedulePlace;
  actions?: readonly ScheduleAction[];
}

export interface SchedulePlace {
  address?: {
    addressLine?: string;
    postalCode?: string;
    city?: string;
    latitude?: number;
    longitude?: number;
  };
}

/** What a driver calls an activity. */
export interface ScheduleAction {
  id: string;
  /** The id of the action in its feedback. */
  instanceId: string;
  actionType?: IActionType;
  activityName?: string;
  activityDefinitionId?: string;
  status: ILegStatus;
  workflowId?: string;
  /** Present from the beginning of the workflow until it is completed. */
  workflowSessionId?: string;
  comment?: string;
  orders?: readonly ScheduleOrder[];
}

export interface ScheduleOrder extends ScheduleLoadCarrier {
  externalId?: string;
  loadCarriers?: readonly ScheduleLoadCarrier[];
}

export interface ScheduleLoadCarrier {
  id: string;
  name?: string;
  comment?: string;
}

export interface ScheduleLegPage {
  items: readonly ScheduleLeg[];
  metadata: {
    pagination: {
      /** Counted from 1. */
      currentPage: number;
      limit: number;
      /** Absent since the list has changed: no further page belongs to it. */
      nextOffset?: number;
      offset: number;
      pageCount: number;
      previousOffset?: number;
      totalCount: number;
    };
    sortedBy: readonly { field: string; order: string }[];
  };
}

/** Tells that the office has made, changed or removed a leg. */
export interface LegEvent {
  name?: string;
  /** False (and not absent) for an event whose notice is shown at once. */
  notification?: boolean;
  detail?: {
    detailHeader?: { driverId?: string };
    /** Each of the `changes` is a kind and a field, as in "updated:comment". */
    detail?: { event?: string; tripId?: string; legId?: string; changes?: readonly string[] };
  };
}

export type StoredWorkflows = Readonly<Record<string, { questionPathId: number; versionId: number }>>;

/**
 * Brings what the backend sends about trips into one form. It uses both null and a missing field for "nothing", and
 * writes ids as texts or as numbers.
 */
export function inOneForm<Value>(value: Value): Value {
  if (Array.isArray(value)) return value.filter((item) => item !== null).map(inOneForm) as Value;
  if (!isPlainRecord(value)) return value;
  const fields = Object.entries(value).filter(([, field]) => field !== null && field !== undefined);
  return Object.fromEntries(
    fields.map(([name, field]) => [name, /^id$|Id$/.test(name) ? String(field) : inOneForm(field)]),
  ) as Value;
}

export const actionsOf = (missions: ScheduleLeg['missions']): ScheduleAction[] =>
  (missions ?? []).flatMap(({ actions }) => actions ?? []);

/** Whether these are all trips of the driver, and came together. One that has changed can then be fetched alone. */
export const isOnOnePage = ({ metadata: { pagination } }: ScheduleLegPage) =>
  pagination.currentPage === 1 && pagination.pageCount <= 1;

export const namesWorkflow = (id: string | undefined): id is string =>
  Boolean(id) && id !== EMPTY_WORKFLOW_ID;

/** False for an action without a workflow. */
export const isWorkflowMissing = (id: string | undefined, stored: StoredWorkflows): id is string =>
  namesWorkflow(id) && !Object.hasOwn(stored, id);

/** The workflows to request: those of the missions, then the ones that were missing before. */
export function getWorkflowIds(
  missions: ScheduleLeg['missions'],
  alreadyStoredWorkflow: StoredWorkflows,
  workflowsToBeFetch: readonly string[],
): string[] {
  const named = actionsOf(missions).map(({ workflowId }) => workflowId);
  return [...named, ...workflowsToBeFetch].filter((id) => isWorkflowMissing(id, alreadyStoredWorkflow));
}
