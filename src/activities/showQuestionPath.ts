import { PageIds } from '../core/pages/PageIds';
import { PageNames } from '../core/pages/PageNames';
import { mainNavigationActions } from '../core/pages/state/mainNavigationActions';
import type { AppDispatch } from '../core/store/AppStore';
import { questionPathActions } from '../questionpath/questionPathActions';

/** Shows the questions of the workflow; the driver comes back to the activities. */
export function showQuestionPath(dispatch: AppDispatch): void {
  dispatch(questionPathActions.setProcessing(false));
  dispatch(mainNavigationActions.setQPFromScreen(PageNames.DriverActivitiesModule));
  dispatch(mainNavigationActions.changeCurrentPage(PageNames.QuestionPath, PageIds.QuestionPath, true));
}
