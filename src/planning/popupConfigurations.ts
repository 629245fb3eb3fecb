import type { Translate } from 'component-kit/i18n/translate';
import { notificationSound } from '@/core/notifications/notificationSound';
import { PageIds } from '@/core/pages/PageIds';
import { PageNames } from '@/core/pages/PageNames';
import { mainNavigationActions } from '@/core/pages/state/mainNavigationActions';
import type { AppDispatch, AppThunk } from '@/core/store/storeTypes';
import { type PopupType, popupTypes } from './state/PlanningState';
import { planningActions } from './state/planningActions';

export interface PopupConfiguration {
  title: string;
  content: string;
  close: () => void;
  actionText: string;
  action: () => void;
  altActionText?: string;
  altAction?: () => void;
}

const { PLANNING_UPDATE, HYPERLINK_ERROR } = popupTypes;

/** What a notice of the planning says, and what its buttons do. */
export function popupConfigurations(
  type: PopupType,
  dispatch: AppDispatch,
  t: Translate,
): PopupConfiguration {
  if (type === HYPERLINK_ERROR) {
    const close = () => void dispatch(planningActions.setShowModalPopUpFor(HYPERLINK_ERROR, false));
    return {
      title: t('planningPage.popup.title.hyperlinkError', 'Link can’t be opened'),
      content: t(
        'planningPage.popup.content.hyperlinkError',
        'This link can’t be opened because the app is not installed on your device.',
      ),
      close,
      actionText: t('planningPage.popup.actionButton.hyperlinkError', 'Got it'),
      action: close,
    };
  }
  const close = () => dispatch(putOff);
  return {
    title: t('planningPage.popup.title.updatePlanning', 'Planning update'),
    content: t(
      'planningPage.popup.content.updatePlanning',
      "There's an update to your planning, please consult.",
    ),
    close,
    actionText: t('planningPage.popup.actionButton.updatePlanning', 'Go to Planning'),
    action: () => dispatch(goToPlanning),
    altActionText: t('planningPage.popup.altActionButton.updatePlanning', 'Cancel'),
    altAction: close,
  };
}

const stopSound = () => void notificationSound.playNotification('', true);

/** The planning keeps its mark until the driver looks at it. */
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
