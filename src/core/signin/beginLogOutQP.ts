import { failureText } from '../bff/failureText';
import { featureDuties } from '../featureDuties';
import { LogFeatures } from '../logging/LogFeatures';
import { logger } from '../logging/logger';
import { PageIds } from '../pages/PageIds';
import { PageNames } from '../pages/PageNames';
import { mainNavigationActions } from '../pages/state/mainNavigationActions';
import type { AppThunk } from '../store/AppStore';
import type { AuthAction } from './state/AuthAction';
import { auth0ActionTypes } from './state/auth0ActionTypes';
import { ProfileActions } from './state/profileActions';
import { vehicleLinkStates } from './state/vehicleLinkStates';

/** The driver's own sign-out: through the end-of-shift questions when there are any. */
export const beginLogOutQP = (): AppThunk<Promise<void>> => async (dispatch) => {
  let hasQuestions = false;
  try {
    hasQuestions = (await featureDuties.startEndDriver?.()) ?? false;
  } catch (error) {
    logger.error(LogFeatures.SIGNOUT, 'Auth0Actions | beginLogOutQP() failed: ', failureText(error));
  }
  logger.info(LogFeatures.SIGNOUT, 'Auth0Actions | beginLogOutQP()', hasQuestions);
  if (!hasQuestions) {
    dispatch(ProfileActions.showQueueRequestDialog(true));
    return;
  }
  dispatch(mainNavigationActions.changeCurrentPage(PageNames.QuestionPath, PageIds.QuestionPath, true));
  dispatch({
    type: auth0ActionTypes.updateLinkVehicleStatus,
    payload: { state: vehicleLinkStates.unlinking },
  } satisfies AuthAction);
};
