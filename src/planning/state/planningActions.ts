import type { PopupType } from './popupTypes';

/** What workflows and the main screen change in the planning. */
export const planningActions = {
  setPlaceIdStarted: (placeId: number | undefined, isTripPlace?: boolean, activityId?: number) => ({
    type: 'SET_PLACE_ID_STARTED' as const,
    payload: { placeId, isTripPlace, activityId },
  }),
  setPlanningQPDialogVisible: (planningQPDialogVisible: boolean) => ({
    type: 'SET_PLANNINGQP_DIALOG_VISIBLE' as const,
    payload: { planningQPDialogVisible },
  }),
  clearPlaceStateActivity: (isPlaceOfTrips: boolean) => ({
    type: 'CLEAR_PLACE_STATE_ACTIVITY' as const,
    payload: { isPlaceOfTrips },
  }),
  setGoToPlanningState: (value: boolean) => ({
    type: 'UPDATE_GO_TO_PLANNING_STATE' as const,
    payload: { value },
  }),
  setConfirmQPClickedStatus: (value: boolean) => ({
    type: 'SET_CONFIRM_QP_CLICKED_STATUS' as const,
    payload: { value },
  }),
  /** The driver has closed the notice of new planning without looking at it, or has looked at it since. */
  setPlanningChangedStatus: (status: boolean) => ({
    type: 'SET_PLANNING_CHANGED_STATUS' as const,
    payload: { status },
  }),
  setReloadRequired: (isReload: boolean) => ({ type: 'SET_RELOAD_REQUIRED' as const, payload: { isReload } }),
  setShowModalPopUpFor: (popupType: PopupType, show: boolean) => ({
    type: 'SET_SHOW_MODAL_POPUP_FOR' as const,
    payload: { popupType, show },
  }),
  setPlanningUpdatePopUpStatus: (value: boolean) => ({
    type: 'SET_PLANNING_UPDATE_POPUP_STATUS' as const,
    payload: { value },
  }),
  clearPlanningCounter: () => ({ type: 'CLEAR_PLANNING_COUNTER' as const }),
  setLoader: (value: boolean) => ({ type: 'SET_LOADER' as const, payload: { value } }),
  setLoginStatus: (value: boolean) => ({ type: 'SET_LOGIN_STATUS' as const, payload: { value } }),
};
