import type { Action } from 'questionpath';
import type { UnknownAction } from 'redux';
import type { PlanningStatus } from '../data/PlanningStatus';

/** The item that the driver works on, mostly a place. Empty without one. */
export interface SelectedPlanItem {
  PlanningId?: number;
  PlannedActionId?: number;
  Status?: PlanningStatus;
  ParentId?: number;
  Displaytext?: string;
  [field: string]: unknown;
}

/** How far the driver is with the trips, or with the places of one kind. */
export interface PlanningProgress {
  /** The empty text when nothing runs. */
  inProgress?: number | string;
  completed?: readonly number[];
}

export interface PlanningState {
  /** Trips and free places that came since the driver last looked at the planning. */
  planningCounter: { trips: number; places: number };
  /** The driver has closed the notice of new planning without looking at it. */
  isPlanningChanged: boolean;
  selectedPlanItem: SelectedPlanItem;
  /** The driver has confirmed the running question path with its button. */
  isConfirmQPClicked?: boolean;
  isPlacesOfTrips?: boolean;
  /** The action that runs for a planned place; an empty record when there is none. */
  currentActivity?: Action | Record<string, never>;
  /** The driver has chosen "Go to Planning" while a workflow was on screen. */
  isGotoPlanningActionCalled?: boolean;
  planningQPDialogVisible?: boolean;
  /** Position of the selected place in its trip; -1 for none. */
  placeSelectedIndex?: number;
  planningData?: unknown;
  /** A place is being started. */
  isActivityProgress?: boolean;
  /** The places of trips. */
  placesOfTripsId?: PlanningProgress;
  /** The trips. */
  tripId?: PlanningProgress & {
    tripNavigationDetails?: {
      tripItem?: { Places?: readonly unknown[] };
      tripIndex?: number | string;
      isPlaceOfTrips?: boolean | string;
    };
  };
}

export const planningStartState: PlanningState = {
  planningCounter: { trips: 0, places: 0 },
  isPlanningChanged: false,
  selectedPlanItem: {},
};

export function planningReducer(
  state: PlanningState | undefined = planningStartState,
  _action: UnknownAction,
): PlanningState {
  return state;
}
