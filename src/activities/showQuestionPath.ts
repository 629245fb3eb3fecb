import type { AppDispatch } from '../core/store/AppStore';
import { PageIds } from '../navigation/PageIds';
import { PageNames } from '../navigation/PageNames';
import { mainNavigationActions } from '../navigation/state/mainNavigationActions';
import { questionPathActions } from '../questionpath/questionPathActions';

/** Shows the questions of the workflow; the driver comes back to the activities. */
export function showQuestionPath(dispatch: AppDispatch): void {
  dispatch(questionPathActions.setProcessing(false));
  dispatch(mainNavigationActions.setQPFromScreen(PageNames.DriverActivitiesModule));
  dispatch(mainNavigationActions.changeCurrentPage(PageNames.QuestionPath, PageIds.QuestionPath, true));
}
