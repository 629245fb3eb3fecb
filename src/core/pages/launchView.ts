import { ModuleViewType } from 'questionpath';
import { activityActions } from '@/activities/state/activityActions';
import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import type { AppDispatch } from '@/core/store/storeTypes';
import { messagingActions } from '@/messaging/state/messagingActions';
import { PageIds } from './PageIds';
import { PageNames } from './PageNames';
import { mainNavigationActions } from './state/mainNavigationActions';

const { changeCurrentPage } = mainNavigationActions;

/**
 * Opens the page of a `ModuleViewType`, or one of three pages by its own id. `readOut`: the messages are read to the
 * driver. `pageParameter`: with whom the conversation is.
 */
export function launchView(
  dispatch: AppDispatch,
  viewId: number,
  readOut = false,
  pageParameter?: string,
): void {
  logger.info(
    LogFeatures.QUESTIONPATH,
    `ViewLauncher | launch view with id:${viewId},name: ${ModuleViewType[viewId]}`,
  );
  switch (viewId) {
    case PageIds.Conversations:
      dispatch(changeCurrentPage(PageNames.Conversations, PageIds.Conversations, true, pageParameter));
      break;
    case PageIds.Schedule:
      dispatch(changeCurrentPage(PageNames.ScheduleTab, PageIds.Schedule, true, pageParameter));
      break;
    case PageIds.ActivityNavigator:
      dispatch(changeCurrentPage(PageNames.ActivityNavigator, PageIds.ActivityNavigator, false));
      break;
    case ModuleViewType.MessagingModule:
      dispatch(changeCurrentPage(PageNames.Messaging, PageIds.Messaging, true));
      dispatch(messagingActions.updateReadOutForMessage(readOut));
      break;
    case ModuleViewType.ServiceTimesModule:
      dispatch(changeCurrentPage(PageNames.ServiceTimes, PageIds.ServiceTimes, true));
      break;
    case ModuleViewType.InstructionSetModule:
      // The inner page is set first: otherwise the one that was open there would show for a moment.
      dispatch(
        activityActions.setVisiblePageId(
          PageIds.DriverActivitiesOverview,
          PageNames.DriverActivitiesOverview,
        ),
      );
      dispatch(changeCurrentPage(PageNames.DriverActivitiesModule, PageIds.DriverActivitiesModule, true));
      break;
    case ModuleViewType.PlanningModule:
      dispatch(changeCurrentPage(PageNames.PlanningModule, PageIds.PlanningModule, true));
      break;
    default:
      dispatch(changeCurrentPage(PageNames.Home, PageIds.Home, true));
  }
}
