import type { Action } from 'questionpath';
import type { PlanningLevels } from '../data/PlanningLevels';
import type { PlanningStatus } from '../data/PlanningStatus';
import type { TripTreeItem } from '../data/PlanningTree';
import type { SelectedPlanItem } from './PlanningState';
import { planningActionTypes as types } from './planningActionTypes';
import type { PopupType } from './popupTypes';

/** What the screens, workflows and the main screen change in the planning. */
export const planningActions = {
  setItemIndexSectionData: (itemData?: TripTreeItem, indexData?: number, sectionData?: unknown) => ({
    type: types.setItemIndexSectionData,
    payload: { itemData, indexData, sectionData },
  }),
  /** A level names its own page and the map, "PlanningMapPage" the map alone. */
  setPageHeaderTitle: (PageTitle: string, PageId: string) => ({
    type: types.setPageHeaderTitle,
    payload: { PageTitle, PageId },
  }),
  setPlaceIdStarted: (PlaceId: number | undefined, IsTripPlace?: boolean, ActivityId?: number) => ({
    type: types.setPlaceIdStarted,
    payload: { PlaceId, IsTripPlace, ActivityId },
  }),
  setTripIdStarted: (
    TripId: number,
    TripName?: string,
    TripIndex?: number,
    isPlaceOfTrips?: boolean,
    TripItem?: TripTreeItem,
  ) => ({
    type: types.setTripIdStarted,
    payload: { TripId, TripName, TripIndex, isPlaceOfTrips, TripItem },
  }),
  setPlaceIdCompleted: (PlaceId: number | undefined, IsTripPlace?: boolean) => ({
    type: types.setPlaceIdCompleted,
    payload: { PlaceId, IsTripPlace },
  }),
  /** The trip that is running. */
  setTripIdCompleted: (TripId?: number) => ({ type: types.setTripIdCompleted, payload: { TripId } }),
  clearPlanningState: () => ({ type: types.clearPlanningState }),
  setSelectedPlaceIndex: (placeSelectedIndex: number) => ({
    type: types.setSelectedPlaceIndex,
    payload: { placeSelectedIndex },
  }),
  setCurrentPlanningActivity: (currentActivity: Action | Record<string, never>) => ({
    type: types.setCurrentPlanningActivity,
    payload: { currentActivity },
  }),
  setSelectedPlan: (selectedPlanItem: SelectedPlanItem) => ({
    type: types.setSelectedPlan,
    payload: { selectedPlanItem },
  }),
  setRelatedActivities: (relatedActivities: readonly unknown[]) => ({
    type: types.setRelatedActivities,
    payload: { relatedActivities },
  }),
  setRelatedActivitiesBSVisible: (setBSVisible: boolean) => ({
    type: types.setRelatedActivitiesBSVisible,
    payload: { setBSVisible },
  }),
  setPlanningQPDialogVisible: (planningQPDialogVisible: boolean) => ({
    type: types.setPlanningQPDialogVisible,
    payload: { planningQPDialogVisible },
  }),
  /** For good for this driver, or for everybody until the next sign-out. */
  setDisableAlertFor: (scenario: string, userId?: string) => ({
    type: types.setDisableAlertFor,
    payload: { scenario, userId },
  }),
  clearCloseAlert: () => ({ type: types.clearCloseAlert }),
  setDocumentDownloadInProgress: (planningId: number, documentName: string) => ({
    type: types.setDocumentDownloadInProgress,
    payload: { planningId, documentName },
  }),
  setDocumentDownloadCompleted: (planningId: number, documentName: string) => ({
    type: types.setDocumentDownloadCompleted,
    payload: { planningId, documentName },
  }),
  iconUpdateOnProgressAction: (value: number) => ({
    type: types.iconUpdateOnProgressAction,
    payload: { value },
  }),
  /** Changes the tree alone; the thunk of this name keeps the change as well. */
  updatePlanningStatus: (
    planType: PlanningLevels,
    planId: number,
    planStatus: PlanningStatus,
    parentId?: number,
    isPlaceOfTrips?: boolean,
  ) => ({
    type: types.updatePlanningStatus,
    payload: { planType, planId, planStatus, parentId, isPlaceOfTrips },
  }),
  /** The driver has closed the notice of new planning without looking at it, or has looked at it since. */
  setPlanningChangedStatus: (status: boolean) => ({
    type: types.setPlanningChangedStatus,
    payload: { status },
  }),
  setShowModalPopUpFor: (popupType: PopupType, show: boolean) => ({
    type: types.setShowModalPopUpFor,
    payload: { popupType, show },
  }),
  setReloadRequired: (isReload: boolean) => ({ type: types.setReloadRequired, payload: { isReload } }),
  setDocumentSnackBarDetails: (
    planningItemName: string,
    fileName: string,
    filePath: string,
    fileType: string,
    displayName: string,
  ) => ({
    type: types.setDocumentSnackBarDetails,
    payload: { planningItemName, fileName, filePath, fileType, displayName },
  }),
  setDocumentSnackBarStatus: (status: boolean) => ({
    type: types.setDocumentSnackBarStatus,
    payload: { status },
  }),
  clearPlaceStateActivity: (isPlaceOfTrips: boolean) => ({
    type: types.clearPlaceStateActivity,
    payload: { isPlaceOfTrips },
  }),
  clearPlanningCounter: () => ({ type: types.clearPlanningCounter }),
  setRelatedActivityList: (relatedActivities: readonly unknown[]) => ({
    type: types.setRelatedActivityList,
    payload: { relatedActivities },
  }),
  setActivityNameForPlace: (plannedActionId: number, activityName: string) => ({
    type: types.setActivityNameForPlace,
    payload: { plannedActionId, activityName },
  }),
  setTripConfigPopUp: (visible: boolean, startDialog: boolean) => ({
    type: types.setTripConfigPopUp,
    payload: { visible, startDialog },
  }),
  setGoToPlanningState: (value: boolean) => ({ type: types.setGoToPlanningState, payload: { value } }),
  setConfirmQPClickedStatus: (value: boolean) => ({
    type: types.setConfirmQPClickedStatus,
    payload: { value },
  }),
  setLoader: (value: boolean) => ({ type: types.setLoader, payload: { value } }),
  setLoginStatus: (value: boolean) => ({ type: types.setLoginStatus, payload: { value } }),
  setActivityStatus: (value: boolean) => ({ type: types.setActivityStatus, payload: { value } }),
  setRefreshMapView: (value: boolean) => ({ type: types.setRefreshMapView, payload: { value } }),
  setPlanningUpdatePopUpStatus: (value: boolean) => ({
    type: types.setPlanningUpdatePopUpStatus,
    payload: { value },
  }),
  clearTripPlaceCloseState: () => ({ type: types.clearTripPlaceCloseState }),
};
