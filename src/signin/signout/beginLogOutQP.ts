import { duties } from '@/core/duties';
import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import { PageIds } from '@/core/pages/PageIds';
import { PageNames } from '@/core/pages/PageNames';
import { mainNavigationActions } from '@/core/pages/state/mainNavigationActions';
import { steps } from '@/core/store/saving/steps';
import type { AppThunk } from '@/core/store/storeTypes';
import { failureText } from '@/core/utils/failures';
import type { AuthAction } from '../state/authActions';
import { auth0ActionTypes } from '../state/authActions';
import { vehicleLinkStates } from '../state/authStates';
import { ProfileActions } from '../state/profileActions';

/**
 * The driver's own sign-out begins here. All its stages, in their order:
 *
 * 1. `beginLogOutQP` asks the end-of-shift questions, when there are any. Then `SignoutQueueDialog` opens, and
 *    `signOutAfterSending` takes the steps that are registered with `LogoutInteractor`, and sends the queue and the chat.
 * 2. `beginLogout` shows that the driver is leaving, and clears the planning of the older platform.
 * 3. `logout` starts `endSession` and lets others wait for its end.
 * 4. `endSession` leaves the chat and the vehicle, removes the tokens and dispatches "LOGOUT". With that action each
 *    slice of the state clears the driver's data. Everything else is cleared by components that watch for the end of the
 *    session (`PlanningCleaner`, `ScheduleCleaner`, `DriveStateHandler`) and by `currentSession`, for what lies in no
 *    slice, such as the cache of queries.
 *
 * A sign-out that the driver has not asked for begins at 2 or 3, so nothing may be cleared by 1 alone.
 * `navigation/signout/whatStays.test.tsx` lists what may outlive a sign-out, and why.
 */
export const beginLogOutQP = (): AppThunk<Promise<void>> => async (dispatch) => {
  await duties().vehicleStands();
  await steps.take(async () => {
    const hasQuestions = await startEndDriver();
    logger.info(LogFeatures.SIGNOUT, 'Auth0Actions | beginLogOutQP()', hasQuestions);
    dispatch(
      hasQuestions
        ? mainNavigationActions.changeCurrentPage(PageNames.QuestionPath, PageIds.QuestionPath, true)
        : ProfileActions.showQueueRequestDialog(true),
    );
    // Needed without vehicle and questions too: it tells the next run of the app that the driver is leaving.
    dispatch(beginUnlinking());
  });
};

export const beginUnlinking = (): AuthAction => ({
  type: auth0ActionTypes.updateLinkVehicleStatus,
  payload: { state: vehicleLinkStates.unlinking },
});

async function startEndDriver(): Promise<boolean> {
  try {
    return await duties().startEndDriver();
  } catch (error) {
    logger.error(LogFeatures.SIGNOUT, 'Auth0Actions | beginLogOutQP() failed: ', failureText(error));
    return false;
  }
}
