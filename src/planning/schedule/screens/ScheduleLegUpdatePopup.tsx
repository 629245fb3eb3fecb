import { useTranslate } from 'component-kit/i18n/TranslateContext';
import { useDispatch, useSelector } from 'react-redux';
import { notificationSound } from '@/core/notifications/notificationSound';
import { PageIds } from '@/core/pages/PageIds';
import { PageNames } from '@/core/pages/PageNames';
import { mainNavigationActions } from '@/core/pages/state/mainNavigationActions';
import { ModalPopupDialog } from '@/core/screens/ModalPopupDialog';
import type { RootState } from '@/core/store/storeTypes';
import { selectIsOpenLegGone } from '../actionRules';
import { IScheduleNotificationEventType } from '../data/scheduleConstants';
import { scheduleActions } from '../state/scheduleActions';
import { useReturnTo } from './useScheduleLookup';

const { CREATED, UPDATED, DELETED } = IScheduleNotificationEventType;

/** Tells the driver, on any page, that the office has made, changed or removed a trip. */
export function ScheduleLegUpdatePopup() {
  const t = useTranslate();
  const dispatch = useDispatch();
  const returnTo = useReturnTo();
  const isVisible = useSelector(({ schedule }: RootState) => schedule.showNotificationPopup);
  const eventType = useSelector(({ schedule }: RootState) => schedule.notificationEventType);
  const isAway = useSelector(
    ({ mainNavigation }: RootState) => mainNavigation.visiblePageId !== PageIds.Schedule,
  );
  const isOpenLegGone = useSelector(selectIsOpenLegGone);
  const { title, description, altActionTitle } = usePopupContent(eventType);

  function close() {
    if (isOpenLegGone) returnTo(PageNames.ScheduleTab);
    dispatch(scheduleActions.setShowNotificationPopup(false));
  }

  function goToSchedule() {
    void notificationSound.playNotification('', true);
    if (isAway) {
      returnTo(PageNames.ScheduleTab);
      dispatch(mainNavigationActions.changeCurrentPage(PageNames.ScheduleTab, PageIds.Schedule, true));
    }
    close();
  }

  return (
    <ModalPopupDialog
      testID="scheduleLegUpdatePopup"
      isVisible={isVisible}
      dialogTitle={title}
      dialogContent={description}
      actionText={
        isAway
          ? t('schedulePage.popup.actionButton.updateLeg', 'Go to schedule')
          : t('schedulePage.popup.actionButton.samePage.updateLeg', 'Got it')
      }
      onAction={goToSchedule}
      altActionText={isAway ? altActionTitle : undefined}
      onAltAction={close}
      onClose={close}
    />
  );
}

function usePopupContent(eventType: IScheduleNotificationEventType | null) {
  const t = useTranslate();
  const altActionTitle = t('schedulePage.popup.altActionText.updateLeg', 'Cancel');
  const content = (title: string, description?: string) => ({ title, description, altActionTitle });
  switch (eventType) {
    case UPDATED:
      return content(
        t('schedulePage.popup.title.updateLeg', 'Schedule trip update'),
        t('schedulePage.popup.description.updateLeg', 'There is a scheduled trip update. Please consult it.'),
      );
    case CREATED:
      return content(
        t('schedulePage.popup.title.createLeg', 'Schedule trip create'),
        t(
          'schedulePage.popup.description.createLeg',
          'There is a new scheduled trip created. Please consult it.',
        ),
      );
    case DELETED:
      return content(
        t('schedulePage.popup.title.deletedLeg', 'Schedule trip delete'),
        t('schedulePage.popup.description.deletedLeg', 'There is a scheduled trip deleted.'),
      );
    default:
      return content('');
  }
}
