import type { Action } from 'questionpath';
import type { PlanningLevels } from '@/planningstore/PlanningLevels';
import type { PlanningStatus } from '@/planningstore/PlanningStatus';
import type { PlanningTree, TripTreeItem } from '../data/PlanningTree';

/** How far the planning's database is. */
export const planningLoadStates = {
  init: 'init',
  ready: 'ready',
  success: 'success',
  fail: 'fail',
  clear: 'clear',
} as const;

type PlanningLoadState = (typeof planningLoadStates)[keyof typeof planningLoadStates];

/** The notices of the planning that appear over whatever page is open. */
export const popupTypes = {
  PLANNING_UPDATE: 'PlanningUpdatePopup',
  HYPERLINK_ERROR: 'HyperlinkError',
} as const;

export type PopupType = (typeof popupTypes)[keyof typeof popupTypes];

/** The item that the driver works on, mostly a place. Empty without one. */
export interface SelectedPlanItem {
  PlanningId?: number;
  PlannedActionId?: number;
  Status?: PlanningStatus;
  ParentId?: number;
  Displaytext?: string;
  PlanningLevelId?: number;
  StatusQp?: number;
}

/** How far the driver is with the trips, or with the places of one kind. */
export interface PlanningProgress {
  /** The empty text when nothing runs. */
  inProgress?: number | string;
  completed: readonly number[];
}

export interface PlaceProgress extends PlanningProgress {
  /** The planned action of the running place. */
  activityId?: number | string;
}

/** After the end of a trip only `completed` is left. */
interface TripProgress extends PlanningProgress {
  tripName?: string;
  /** The way back to the running trip. */
  tripNavigationDetails?: {
    tripItem?: Partial<TripTreeItem>;
    tripIndex?: number | string;
    isPlaceOfTrips?: boolean | string;
  };
}

/** Names of documents by the id of their item. */
type DocumentNames = Readonly<Record<number, readonly string[]>>;
type Scenarios = Readonly<Record<string, boolean>>;

export interface TripStep {
  tripId: number;
  isStart: boolean;
}

/** The driver has changed the status of a trip or place. */
export interface OwnStep {
  level: PlanningLevels;
  planningId: number;
  status: PlanningStatus;
  /** The statuses that the item had before. */
  before: readonly PlanningStatus[];
  /** The office has sent one of them again: it had not heard of the step, or takes it back. It has to be asked. */
  doubt?: 'new' | 'asked' | 'repeated';
}

export interface PlanningState {
  planningData?: PlanningTree;
  /** Trips and free places that came since the driver last looked at the planning. */
  planningCounter: { trips: number; places: number };
  loadState: PlanningLoadState;
  /** The trip that is open on the pages of the planning. */
  item?: TripTreeItem;
  section?: unknown;
  index?: number;
  pageHeaderTitle: { Trip: string; Place: string; Job: string; MapPage: string };
  tripId: TripProgress;
  /** The start or end of a trip whose reports are queued, and which the driver is yet to be shown. */
  owedTripStep?: TripStep;
  /** One for each item at most. */
  ownSteps: readonly OwnStep[];
  /** The places of the running trip. */
  placesOfTripsId: PlaceProgress;
  /** The free places. Their letters stay when finished places leave the list: `indexToShift` is added. */
  placeId: PlaceProgress & { indexToShift: number };
  /** Position of the selected place in its trip; -1 for none. */
  placeSelectedIndex: number;
  planningDocument: { inProgress: DocumentNames; completed: DocumentNames };
  /** 100 when the document is there. */
  downloadIconUpdateOnProgress: number;
  /** The driver has closed the notice of new planning without looking at it. */
  isPlanningChanged: boolean;
  /** The pages of the planning are to read it anew. */
  isReloadRequired: boolean;
  /** The notices that wait for the driver. */
  showPopup: { readonly [Type in PopupType]?: boolean };
  documentSnackBarDetails: {
    planningItemName: string;
    fileName: string;
    filePath: string;
    fileType: string;
    displayName: string;
  };
  documentSnackBarStatus: boolean;
  relatedActivitiesBSVisible: boolean;
  selectedPlanItem: SelectedPlanItem;
  /** The action that runs for a planned place; an empty record when there is none. */
  currentActivity: Action | Record<string, never>;
  /** The ids of the actions that can be done in the place of the planned one. */
  relatedActivities: readonly number[];
  planningQPDialogVisible: boolean;
  /** The helper alerts that are switched off: until the next sign-out, or for good by driver. */
  disableAlertFor: { readonly close: Scenarios; readonly [userId: string]: Scenarios };
  /** The selected place belongs to a trip. */
  isPlacesOfTrips?: boolean;
  relatedActivityList: readonly Action[];
  /** By planned action. */
  activityNames: Readonly<Record<number, string | undefined>>;
  tripConfigPopUpVisibility: boolean;
  tripStartDialog: boolean;
  /** The driver has chosen "Go to Planning" while a workflow was on screen. */
  isGotoPlanningActionCalled?: boolean;
  /** The driver has confirmed the running question path with its button. */
  isConfirmQPClicked: boolean;
  loader: boolean;
  /** New planning may be told: the driver is not just beginning planned work. */
  isLogin: boolean;
  /** A place is being started. */
  isActivityProgress: boolean;
  refreshMapView: boolean;
  /** New planning is worth a notice. */
  planningUpdatePopUp: boolean;
  /** The items that are marked as changed. */
  updatedPlan: { tripId: readonly number[]; placeId: readonly number[]; placesOfTripsId: readonly number[] };
}

export const initialState: PlanningState = {
  planningCounter: { trips: 0, places: 0 },
  loadState: planningLoadStates.init,
  pageHeaderTitle: { Trip: '', Place: '', Job: '', MapPage: '' },
  tripId: {
    inProgress: '',
    completed: [],
    tripName: '',
    tripNavigationDetails: { tripItem: {}, tripIndex: '', isPlaceOfTrips: '' },
  },
  placesOfTripsId: { inProgress: '', completed: [], activityId: '' },
  placeId: { inProgress: '', completed: [], activityId: '', indexToShift: 0 },
  ownSteps: [],
  placeSelectedIndex: -1,
  planningDocument: { inProgress: {}, completed: {} },
  downloadIconUpdateOnProgress: 0,
  isPlanningChanged: false,
  isReloadRequired: false,
  showPopup: {},
  documentSnackBarDetails: {
    planningItemName: '',
    fileName: '',
    filePath: '',
    fileType: '',
    displayName: '',
  },
  documentSnackBarStatus: false,
  relatedActivitiesBSVisible: false,
  selectedPlanItem: {},
  currentActivity: {},
  relatedActivities: [],
  planningQPDialogVisible: false,
  disableAlertFor: { close: {} },
  relatedActivityList: [],
  activityNames: {},
  tripConfigPopUpVisibility: false,
  tripStartDialog: false,
  isConfirmQPClicked: false,
  loader: false,
  isLogin: true,
  isActivityProgress: false,
  refreshMapView: true,
  planningUpdatePopUp: false,
  updatedPlan: { tripId: [], placeId: [], placesOfTripsId: [] },
};
