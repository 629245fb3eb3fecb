import { useTranslate } from 'component-kit/i18n/TranslateContext';
import { useEffect, useEffectEvent, useRef } from 'react';
import { useDispatch, useSelector } from 'react-redux';
import { isLoginWorkflowActionId } from '@/activities/data/activityKinds';
import { notificationSound } from '@/core/notifications/notificationSound';
import { PageIds } from '@/core/pages/PageIds';
import { ModalPopupDialog } from '@/core/screens/ModalPopupDialog';
import type { AppDispatch, RootState } from '@/core/store/storeTypes';
import { popupConfigurations } from '@/planning/popupConfigurations';
import { type PopupType, popupTypes } from '@/planning/state/PlanningState';
import { currentAppState } from '@/platform/lifecycle/appState';
import { getActionTypeName } from '@/questionpath/state/QuestionPathState';

/** In the order in which they are drawn: a later popup covers an earlier one. */
const popups: readonly PopupType[] = [popupTypes.PLANNING_UPDATE, popupTypes.HYPERLINK_ERROR];

/** Tells the driver of new planning, and of a link that no app on the phone can open. */
export function PlanningPopups() {
  const t = useTranslate();
  const dispatch = useDispatch<AppDispatch>();
  const showPopup = useSelector(({ planning }: RootState) => planning.showPopup);
  const isUpdate = useSelector(({ planning }: RootState) => Boolean(planning.planningUpdatePopUp));
  const visiblePageId = useSelector(({ mainNavigation }: RootState) => mainNavigation.visiblePageId);
  const actionId = useSelector(
    ({ questionPath }: RootState) =>
      questionPath[getActionTypeName(questionPath.qpDetails.actionType)].currentAction?.fixedActionId,
  );
  const isShiftChanging = isLoginWorkflowActionId(actionId);

  const sounding = useRef(new Set<PopupType>());
  const soundForNew = useEffectEvent(() => {
    const isAudible =
      isUpdate &&
      !isShiftChanging &&
      visiblePageId !== PageIds.PlanningModule &&
      currentAppState() === 'active';
    for (const type of popups) {
      if (!isAudible || !showPopup?.[type]) sounding.current.delete(type);
      else if (!sounding.current.has(type)) {
        sounding.current.add(type);
        void notificationSound.playNotification();
      }
    }
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: each of these changes may start a sound
  useEffect(() => soundForNew(), [showPopup, isUpdate, visiblePageId, actionId]);

  if (isShiftChanging) return null;
  return popups
    .filter((type) => isUpdate || type === popupTypes.HYPERLINK_ERROR)
    .map((type) => {
      const { title = '', content, close, ...buttons } = popupConfigurations(type, dispatch, t);
      return (
        <ModalPopupDialog
          key={type}
          isVisible={showPopup?.[type]}
          dialogTitle={title}
          dialogContent={content}
          onClose={close}
          actionText={buttons.actionText}
          onAction={buttons.action}
          altActionText={buttons.altActionText}
          onAltAction={buttons.altAction}
        />
      );
    });
}
