import { PageIds } from '@/core/pages/PageIds';
import { PageNames } from '@/core/pages/PageNames';
import { mainNavigationActions } from '@/core/pages/state/mainNavigationActions';
import type { AppDispatch, RootState } from '@/core/store/storeTypes';
import { questionPathCreators } from './questionPathCreators';

/** Shows the questions of the workflow; the driver comes back to the activities. */
export function showQuestionPath(dispatch: AppDispatch): void {
  dispatch(questionPathCreators.setProcessing(false));
  dispatch(mainNavigationActions.setQPFromScreen(PageNames.DriverActivitiesModule));
  dispatch(mainNavigationActions.changeCurrentPage(PageNames.QuestionPath, PageIds.QuestionPath, true));
}

/** Without unplanned activities there is no page of activities, from which he could open a workflow that is ready. */
export const isAllWorkPlanned = ({ config }: RootState): boolean =>
  config.atWork.unplannedActivities === 'NotAvailable';
