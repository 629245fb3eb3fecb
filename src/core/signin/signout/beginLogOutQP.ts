import { duties } from '@/core/duties';
import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import { PageIds } from '@/core/pages/PageIds';
import { PageNames } from '@/core/pages/PageNames';
import { mainNavigationActions } from '@/core/pages/state/mainNavigationActions';
import type { AppThunk } from '@/core/store/storeTypes';
import { failureText } from '@/core/utils/failureText';
import type { AuthAction } from '../state/authActions';
import { auth0ActionTypes } from '../state/authActions';
import { vehicleLinkStates } from '../state/authStates';
import { ProfileActions } from '../state/profileActions';

/** The driver's own sign-out: through the end-of-shift questions when there are any. */
export const beginLogOutQP = (): AppThunk<Promise<void>> => async (dispatch) => {
  let hasQuestions = false;
  try {
    hasQuestions = await duties().startEndDriver();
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
