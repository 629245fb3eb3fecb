import type { Action } from 'questionpath';
import type { PlanningLevels } from '@/planningstore/PlanningLevels';
import type { PlanningStatus } from '@/planningstore/PlanningStatus';
import type { TripTreeItem } from '../data/PlanningTree';
import type { OwnStep, PopupType, SelectedPlanItem, TripStep } from './PlanningState';

/** A separate list, since other slices and features use some of these types, too. */
export const planningActionTypes = {
  initPlanningDb: 'INIT_PLANNING_DB',
  setPlanningData: 'SET_PLANNING_DATA',
  setItemIndexSectionData: 'SET_ITEM_INDEX_SECTION_DATA',
  setPageHeaderTitle: 'SET_PAGE_HEADER_TITLE',
  setPlaceIdStarted: 'SET_PLACE_ID_STARTED',
  setTripIdStarted: 'SET_TRIP_ID_STARTED',
  setPlaceIdCompleted: 'SET_PLACE_ID_COMPLETED',
  setTripIdCompleted: 'SET_TRIP_ID_COMPLETED',
  setOwedTripStep: 'SET_OWED_TRIP_STEP',
  setOwnSteps: 'SET_OWN_STEPS',
  clearPlanningState: 'CLEAR_PLANNING_STATE',
  setPlacesOfTripsFlag: 'SET_PLACES_OF_TRIPS_FLAG',
  setSelectedPlaceIndex: 'SET_SELECTED_PLACE_INDEX',
  setCurrentPlanningActivity: 'SET_CURRENT_PLANNING_ACTIVITY',
  setSelectedPlan: 'SET_SELECTED_PLAN_ITEM',
  setRelatedActivities: 'SET_RELATED_ACTIVITIES',
  setRelatedActivitiesBSVisible: 'SET_RELATEDACTIVITIES_BS_VISIBLE',
  setPlanningQPDialogVisible: 'SET_PLANNINGQP_DIALOG_VISIBLE',
  setDisableAlertFor: 'SET_DISABLE_ALERT_FOR',
  clearCloseAlert: 'CLEAR_CLOSE_ALERT',
  setDocumentDownloadInProgress: 'SET_DOCUMENT_DOWNLOAD_IN_PROGRESS',
  setDocumentDownloadCompleted: 'SET_DOCUMENT_DOWNLOAD_COMPLETED',
  setDocumentDownloadFailed: 'SET_DOCUMENT_DOWNLOAD_FAILED',
  iconUpdateOnProgressAction: 'ICON_UPDATE_ON_PROGRESS_ACTION',
  updatePlanningStatus: 'UPDATE_PLANNING_STATUS',
  setPlanningChangedStatus: 'SET_PLANNING_CHANGED_STATUS',
  setShowModalPopUpFor: 'SET_SHOW_MODAL_POPUP_FOR',
  setReloadRequired: 'SET_RELOAD_REQUIRED',
  setDocumentSnackBarDetails: 'SET_DOCUMENT_SNACK_BAR_DETAILS',
  setDocumentSnackBarStatus: 'SET_DOCUMENT_SNACK_BAR_STATUS',
  clearPlaceStateActivity: 'CLEAR_PLACE_STATE_ACTIVITY',
  clearPlanningCounter: 'CLEAR_PLANNING_COUNTER',
  setRelatedActivityList: 'SET_RELATED_ACTIVITIES_CONTENT',
  setActivityNameForPlace: 'SET_ACTIVITY_NAME_FOR_PLACE',
  setTripConfigPopUp: 'SET_TRIP_CONFIG_POP_UP',
  setGoToPlanningState: 'UPDATE_GO_TO_PLANNING_STATE',
  setConfirmQPClickedStatus: 'SET_CONFIRM_QP_CLICKED_STATUS',
  setStatusQp: 'SET_STATUS_QP',
  setLoader: 'SET_LOADER',
  setLoginStatus: 'SET_LOGIN_STATUS',
  setActivityStatus: 'SET_ACTIVITY_STATUS',
  setPlanningStatus: 'SET_PLANNING_STATUS',
  setRefreshMapView: 'SET_REFRESH_MAP_VIEW',
  setPlanningUpdatePopUpStatus: 'SET_PLANNING_UPDATE_POPUP_STATUS',
  clearTripPlaceCloseState: 'CLEAR_TRIP_PLACE_CLOSE_STATE',
} as const;

/** The actions by which the screens, workflows and the main screen change the planning. */
export const planningActions = {
  setItemIndexSectionData: (itemData?: TripTreeItem, indexData?: number, sectionData?: unknown) => ({
    type: planningActionTypes.setItemIndexSectionData,
    payload: { itemData, indexData, sectionData },
  }),
  /** A level sets the title of its own page and of the map; "PlanningMapPage" sets only that of the map. */
  setPageHeaderTitle: (PageTitle: string, PageId: string) => ({
    type: planningActionTypes.setPageHeaderTitle,
    payload: { PageTitle, PageId },
  }),
  setPlaceIdStarted: (PlaceId: number | undefined, IsTripPlace?: boolean, ActivityId?: number) => ({
    type: planningActionTypes.setPlaceIdStarted,
    payload: { PlaceId, IsTripPlace, ActivityId },
  }),
  setTripIdStarted: (
    TripId: number,
    TripName?: string,
    TripIndex?: number,
    isPlaceOfTrips?: boolean,
    TripItem?: TripTreeItem,
  ) => ({
    type: planningActionTypes.setTripIdStarted,
    payload: { TripId, TripName, TripIndex, isPlaceOfTrips, TripItem },
  }),
  setPlaceIdCompleted: (PlaceId: number | undefined, IsTripPlace?: boolean) => ({
    type: planningActionTypes.setPlaceIdCompleted,
    payload: { PlaceId, IsTripPlace },
  }),
  /** `TripId` is the running trip. */
  setTripIdCompleted: (TripId?: number) => ({
    type: planningActionTypes.setTripIdCompleted,
    payload: { TripId },
  }),
  clearPlanningState: () => ({ type: planningActionTypes.clearPlanningState }),
  setSelectedPlaceIndex: (placeSelectedIndex: number) => ({
    type: planningActionTypes.setSelectedPlaceIndex,
    payload: { placeSelectedIndex },
  }),
  setCurrentPlanningActivity: (currentActivity: Action | Record<string, never>) => ({
    type: planningActionTypes.setCurrentPlanningActivity,
    payload: { currentActivity },
  }),
  setSelectedPlan: (selectedPlanItem: SelectedPlanItem) => ({
    type: planningActionTypes.setSelectedPlan,
    payload: { selectedPlanItem },
  }),
  setRelatedActivities: (relatedActivities: readonly number[]) => ({
    type: planningActionTypes.setRelatedActivities,
    payload: { relatedActivities },
  }),
  setRelatedActivitiesBSVisible: (setBSVisible: boolean) => ({
    type: planningActionTypes.setRelatedActivitiesBSVisible,
    payload: { setBSVisible },
  }),
  setPlanningQPDialogVisible: (planningQPDialogVisible: boolean) => ({
    type: planningActionTypes.setPlanningQPDialogVisible,
    payload: { planningQPDialogVisible },
  }),
  /** Switches an alert off: with `userId` for good for this driver, otherwise until the next sign-out. */
  setDisableAlertFor: (scenario: string, userId?: string) => ({
    type: planningActionTypes.setDisableAlertFor,
    payload: { scenario, userId },
  }),
  clearCloseAlert: () => ({ type: planningActionTypes.clearCloseAlert }),
  setDocumentDownloadInProgress: (planningId: number, documentName: string) => ({
    type: planningActionTypes.setDocumentDownloadInProgress,
    payload: { planningId, documentName },
  }),
  setDocumentDownloadCompleted: (planningId: number, documentName: string) => ({
    type: planningActionTypes.setDocumentDownloadCompleted,
    payload: { planningId, documentName },
  }),
  setDocumentDownloadFailed: (planningId: number, documentName: string) => ({
    type: planningActionTypes.setDocumentDownloadFailed,
    payload: { planningId, documentName },
  }),
  iconUpdateOnProgressAction: (value: number) => ({
    type: planningActionTypes.iconUpdateOnProgressAction,
    payload: { value },
  }),
  /** Changes only the tree in the state. The thunk of this name also stores the change. */
  updatePlanningStatus: (
    planType: PlanningLevels,
    planId: number,
    planStatus: PlanningStatus,
    parentId?: number,
    isPlaceOfTrips?: boolean,
  ) => ({
    type: planningActionTypes.updatePlanningStatus,
    payload: { planType, planId, planStatus, parentId, isPlaceOfTrips },
  }),
  /**
   * True when the driver has closed the notice of new planning without opening the planning, false once he has opened
   * it.
   */
  setPlanningChangedStatus: (status: boolean) => ({
    type: planningActionTypes.setPlanningChangedStatus,
    payload: { status },
  }),
  setShowModalPopUpFor: (popupType: PopupType, show: boolean) => ({
    type: planningActionTypes.setShowModalPopUpFor,
    payload: { popupType, show },
  }),
  setReloadRequired: (isReload: boolean) => ({
    type: planningActionTypes.setReloadRequired,
    payload: { isReload },
  }),
  setDocumentSnackBarDetails: (
    planningItemName: string,
    fileName: string,
    filePath: string,
    fileType: string,
    displayName: string,
  ) => ({
    type: planningActionTypes.setDocumentSnackBarDetails,
    payload: { planningItemName, fileName, filePath, fileType, displayName },
  }),
  setDocumentSnackBarStatus: (status: boolean) => ({
    type: planningActionTypes.setDocumentSnackBarStatus,
    payload: { status },
  }),
  clearPlaceStateActivity: (isPlaceOfTrips: boolean) => ({
    type: planningActionTypes.clearPlaceStateActivity,
    payload: { isPlaceOfTrips },
  }),
  clearPlanningCounter: () => ({ type: planningActionTypes.clearPlanningCounter }),
  setRelatedActivityList: (relatedActivities: readonly Action[]) => ({
    type: planningActionTypes.setRelatedActivityList,
    payload: { relatedActivities },
  }),
  setActivityNameForPlace: (plannedActionId: number, activityName: string | undefined) => ({
    type: planningActionTypes.setActivityNameForPlace,
    payload: { plannedActionId, activityName },
  }),
  setOwedTripStep: (owedTripStep?: TripStep) => ({
    type: planningActionTypes.setOwedTripStep,
    payload: { owedTripStep },
  }),
  setOwnSteps: (ownSteps: readonly OwnStep[]) => ({
    type: planningActionTypes.setOwnSteps,
    payload: { ownSteps },
  }),
  setTripConfigPopUp: (visible: boolean, startDialog: boolean) => ({
    type: planningActionTypes.setTripConfigPopUp,
    payload: { visible, startDialog },
  }),
  setGoToPlanningState: (value: boolean) => ({
    type: planningActionTypes.setGoToPlanningState,
    payload: { value },
  }),
  setConfirmQPClickedStatus: (value: boolean) => ({
    type: planningActionTypes.setConfirmQPClickedStatus,
    payload: { value },
  }),
  setLoader: (value: boolean) => ({ type: planningActionTypes.setLoader, payload: { value } }),
  setLoginStatus: (value: boolean) => ({ type: planningActionTypes.setLoginStatus, payload: { value } }),
  setActivityStatus: (value: boolean) => ({
    type: planningActionTypes.setActivityStatus,
    payload: { value },
  }),
  setRefreshMapView: (value: boolean) => ({
    type: planningActionTypes.setRefreshMapView,
    payload: { value },
  }),
  setPlanningUpdatePopUpStatus: (value: boolean) => ({
    type: planningActionTypes.setPlanningUpdatePopUpStatus,
    payload: { value },
  }),
  clearTripPlaceCloseState: () => ({ type: planningActionTypes.clearTripPlaceCloseState }),
};
