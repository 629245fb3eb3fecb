import type { Translate } from 'component-kit/i18n/TranslateContext';
import { notificationSound } from '@/core/notifications/notificationSound';
import { PageIds } from '@/core/pages/PageIds';
import { PageNames } from '@/core/pages/PageNames';
import { mainNavigationActions } from '@/core/pages/state/mainNavigationActions';
import type { AppDispatch, AppThunk } from '@/core/store/storeTypes';
import { popupTypes } from './state/PlanningState';
import { planningActions } from './state/planningActions';

export interface PopupConfiguration {
  title?: string;
  content?: string;
  close?: () => void;
  actionText?: string;
  action?: () => void;
  altActionText?: string;
  altAction?: () => void;
}

const { PLANNING_UPDATE, HYPERLINK_ERROR } = popupTypes;

/** The texts of a notice about the planning, and the actions of its buttons. */
export function popupConfigurations(type: string, dispatch: AppDispatch, t: Translate): PopupConfiguration {
  return {
    title: getPopupTitle(type, t),
    content: getPopupContent(type, t),
    close: getPopupDismiss(type, dispatch),
    actionText: getPopupActionText(type, t),
    action: getPopupAction(type, dispatch),
    altActionText: getPopupAltActionText(type, t),
    altAction: getPopupAltAction(type, dispatch),
  };
}

/** Other types of notice have no texts and no actions. */
function choose<Part>(type: string, ofUpdate: Part, ofHyperlinkError?: Part): Part | undefined {
  if (type === PLANNING_UPDATE) return ofUpdate;
  return type === HYPERLINK_ERROR ? ofHyperlinkError : undefined;
}

export const getPopupTitle = (type: string, t: Translate) =>
  choose(
    type,
    t('planningPage.popup.title.updatePlanning', 'Planning update'),
    t('planningPage.popup.title.hyperlinkError', 'Link can’t be opened'),
  );

export const getPopupContent = (type: string, t: Translate) =>
  choose(
    type,
    t('planningPage.popup.content.updatePlanning', "There's an update to your planning, please consult."),
    t(
      'planningPage.popup.content.hyperlinkError',
      'This link can’t be opened because the app is not installed on your device.',
    ),
  );

export const getPopupActionText = (type: string, t: Translate) =>
  choose(
    type,
    t('planningPage.popup.actionButton.updatePlanning', 'Go to Planning'),
    t('planningPage.popup.actionButton.hyperlinkError', 'Got it'),
  );

export const getPopupAltActionText = (type: string, t: Translate) =>
  choose(type, t('planningPage.popup.altActionButton.updatePlanning', 'Cancel'));

export const getPopupDismiss = (type: string, dispatch: AppDispatch) =>
  choose(
    type,
    () => dispatch(putOff),
    () => dispatch(hideHyperlinkError),
  );

export const getPopupAction = (type: string, dispatch: AppDispatch) =>
  choose(
    type,
    () => dispatch(goToPlanning),
    () => dispatch(hideHyperlinkError),
  );

export const getPopupAltAction = (type: string, dispatch: AppDispatch) =>
  choose(type, () => dispatch(putOff));

const hideHyperlinkError: AppThunk = (dispatch) => {
  dispatch(planningActions.setShowModalPopUpFor(HYPERLINK_ERROR, false));
};

const stopSound = () => void notificationSound.playNotification('', true);

/** Closes the notice. The planning keeps its mark until the driver opens it. */
const putOff: AppThunk = (dispatch) => {
  stopSound();
  dispatch(planningActions.setPlanningChangedStatus(true));
  dispatch(hideUpdate);
};

const goToPlanning: AppThunk = (dispatch, getState) => {
  const { visiblePageId } = getState().mainNavigation;
  stopSound();
  dispatch(planningActions.setPlanningChangedStatus(false));
  dispatch(planningActions.setReloadRequired(true));
  dispatch(hideUpdate);
  dispatch(mainNavigationActions.changeCurrentPage(PageNames.PlanningModule, PageIds.PlanningModule, true));
  if (visiblePageId === PageIds.QuestionPath) dispatch(planningActions.setGoToPlanningState(true));
};

const hideUpdate: AppThunk = (dispatch) => {
  dispatch(planningActions.setShowModalPopUpFor(PLANNING_UPDATE, false));
  dispatch(planningActions.setPlanningUpdatePopUpStatus(false));
};
