import type { Action } from 'questionpath';
import type { PlanningLevels } from '@/planningstore/PlanningLevels';
import type { PlanningStatus } from '@/planningstore/PlanningStatus';
import type { PlanningTree, TripTreeItem } from '../data/PlanningTree';

/** The state of the planning's database. */
export const planningLoadStates = {
  init: 'init',
  ready: 'ready',
  success: 'success',
  fail: 'fail',
  clear: 'clear',
} as const;

type PlanningLoadState = (typeof planningLoadStates)[keyof typeof planningLoadStates];

/** The notices of the planning, which appear above any open page. */
export const popupTypes = {
  PLANNING_UPDATE: 'PlanningUpdatePopup',
  HYPERLINK_ERROR: 'HyperlinkError',
} as const;

export type PopupType = (typeof popupTypes)[keyof typeof popupTypes];

/** The item that the driver works on, usually a place. Empty if there is none. */
export interface SelectedPlanItem {
  PlanningId?: number;
  PlannedActionId?: number;
  Status?: PlanningStatus;
  ParentId?: number;
  Displaytext?: string;
  PlanningLevelId?: number;
  StatusQp?: number;
}

/** The driver's progress with the trips, with the places of trips, or with the free places. */
export interface PlanningProgress {
  /** The id of the running item; the empty text if none is running. */
  inProgress?: number | string;
  completed: readonly number[];
}

export interface PlaceProgress extends PlanningProgress {
  /** The planned action of the running place. */
  activityId?: number | string;
}

/** After the end of a trip, only `completed` is left. */
interface TripProgress extends PlanningProgress {
  tripName?: string;
  /** What is needed to open the running trip again. */
  tripNavigationDetails?: {
    tripItem?: Partial<TripTreeItem>;
    tripIndex?: number | string;
    isPlaceOfTrips?: boolean | string;
  };
}

/** The names of documents by the id of their item. */
type DocumentNames = Readonly<Record<number, readonly string[]>>;
type Scenarios = Readonly<Record<string, boolean>>;

export interface TripStep {
  tripId: number;
  isStart: boolean;
}

/** A new status that the driver has given a trip or a place. */
export interface OwnStep {
  level: PlanningLevels;
  planningId: number;
  status: PlanningStatus;
  /** The statuses that the item had before. */
  before: readonly PlanningStatus[];
  /**
   * The office has sent one of the earlier statuses again. Either it had not heard of the step, or it takes the step
   * back, so it has to be asked.
   */
  doubt?: 'new' | 'asked' | 'repeated';
}

export interface PlanningState {
  planningData?: PlanningTree;
  /** The number of trips and free places that came since the driver last opened the planning. */
  planningCounter: { trips: number; places: number };
  loadState: PlanningLoadState;
  /** The trip whose pages are open. */
  item?: TripTreeItem;
  section?: unknown;
  index?: number;
  pageHeaderTitle: { Trip: string; Place: string; Job: string; MapPage: string };
  tripId: TripProgress;
  /** The start or end of a trip whose reports are in the queue, but which is not shown yet. */
  owedTripStep?: TripStep;
  /** The driver's steps, at most one for each item. */
  ownSteps: readonly OwnStep[];
  /** The progress with the places of the running trip. */
  placesOfTripsId: PlaceProgress;
  /**
   * The progress with the free places. `indexToShift` is added to their positions, so that they keep their letters when
   * finished places leave the list.
   */
  placeId: PlaceProgress & { indexToShift: number };
  /** The position of the selected place in its trip; -1 for none. */
  placeSelectedIndex: number;
  planningDocument: { inProgress: DocumentNames; completed: DocumentNames };
  /** Percent; 100 when the document is there. */
  downloadIconUpdateOnProgress: number;
  /** The driver has closed the notice of new planning without opening the planning. */
  isPlanningChanged: boolean;
  /** The pages of the planning have to read it again. */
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
  /** The action that runs for a planned place; an empty record if there is none. */
  currentActivity: Action | Record<string, never>;
  /** The ids of the actions that can replace the planned one. */
  relatedActivities: readonly number[];
  planningQPDialogVisible: boolean;
  /** The alerts that were switched off. `close` holds until the next sign-out, and the entry of a user for good. */
  disableAlertFor: { readonly close: Scenarios; readonly [userId: string]: Scenarios };
  /** Whether the selected place belongs to a trip. */
  isPlacesOfTrips?: boolean;
  relatedActivityList: readonly Action[];
  /** The names of the planned actions by their ids. */
  activityNames: Readonly<Record<number, string | undefined>>;
  tripConfigPopUpVisibility: boolean;
  tripStartDialog: boolean;
  /** The driver has chosen "Go to Planning" in an open workflow. */
  isGotoPlanningActionCalled?: boolean;
  /** The driver has confirmed the running workflow with its button. */
  isConfirmQPClicked: boolean;
  loader: boolean;
  /** Whether new planning may be announced: not while the driver is beginning planned work. */
  isLogin: boolean;
  /** Whether a place is being started. */
  isActivityProgress: boolean;
  refreshMapView: boolean;
  /** Whether to show the notice of new planning. */
  planningUpdatePopUp: boolean;
  /** The ids of the items that are marked as changed. */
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
