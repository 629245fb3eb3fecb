import type { Action } from 'questionpath';
import type { UnknownAction } from 'redux';
import type { PlanningStatus } from '../data/PlanningStatus';
import type { planningActions } from './planningActions';
import type { PopupType } from './popupTypes';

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
  /** The pages of the planning are to read it anew. */
  isReloadRequired?: boolean;
  /** The notices that wait for the driver. */
  showPopup?: { readonly [Type in PopupType]?: boolean };
  /** New planning is worth a notice. */
  planningUpdatePopUp?: boolean;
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

type PlanningAction = ReturnType<
  (typeof planningActions)[
    | 'setPlanningChangedStatus'
    | 'setReloadRequired'
    | 'setShowModalPopUpFor'
    | 'setPlanningUpdatePopUpStatus'
    | 'setGoToPlanningState']
>;

export function planningReducer(
  state: PlanningState | undefined = planningStartState,
  unknownAction: UnknownAction,
): PlanningState {
  const action = unknownAction as PlanningAction;
  switch (action.type) {
    case 'SET_PLANNING_CHANGED_STATUS':
      return { ...state, isPlanningChanged: action.payload.status };
    case 'SET_RELOAD_REQUIRED':
      return { ...state, isReloadRequired: action.payload.isReload };
    case 'SET_SHOW_MODAL_POPUP_FOR': {
      const { popupType, show } = action.payload;
      return { ...state, showPopup: { ...state.showPopup, [popupType]: show } };
    }
    case 'SET_PLANNING_UPDATE_POPUP_STATUS':
      return { ...state, planningUpdatePopUp: action.payload.value };
    case 'UPDATE_GO_TO_PLANNING_STATE':
      return { ...state, isGotoPlanningActionCalled: action.payload.value };
    default:
      return state;
  }
}
