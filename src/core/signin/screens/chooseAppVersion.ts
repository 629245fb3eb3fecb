import { keyValueStore } from '../../../platform/keyValueStore';
import { bffConnectionStates } from '../../bff/bffConnectionStates';
import { userTokenClaims } from '../../constants/userTokenClaims';
import { featureDuties } from '../../featureDuties';
import { LogFeatures } from '../../logging/LogFeatures';
import { logger } from '../../logging/logger';
import { PageIds } from '../../pages/PageIds';
import { PageNames } from '../../pages/PageNames';
import { mainNavigationActions } from '../../pages/state/mainNavigationActions';
import type { AppThunk } from '../../store/AppStore';
import type { AppVersion } from '../signInTypes';
import { signOutBecause } from '../signOutBecause';
import { signOutReasons } from '../signOutReasons';
import { updateSelectedAppVersion } from '../updateSelectedAppVersion';

/** Takes the driver's choice of the generation, and prepares the fleet platform's. */
export const chooseAppVersion =
  (version: AppVersion): AppThunk<Promise<void>> =>
  async (dispatch, getState) => {
    const { user, driverId, isDriverIdNull } = getState().auth;
    if (version === 'v2' && !driverId && !isDriverIdNull) {
      // The backend has not said yet whether there is an id.
      await dispatch(signOutBecause(signOutReasons.noAnswer));
      return;
    }
    dispatch(updateSelectedAppVersion(version, { ...user, isDriverIdNull: !driverId }));
    if (version === 'v1' || !driverId) return;

    const userId = String(user?.[userTokenClaims.quillon] ?? '');
    try {
      if (getState().bffReducer.connectionState === bffConnectionStates.idle) {
        await featureDuties.requestPreferences?.();
      }
      await keyValueStore.setItem('userId', userId);
    } catch (error) {
      logger.warn(LogFeatures.LOGIN, 'SelectEnvironmentPage | choice not completed', String(error));
      return;
    }
    await featureDuties.createDownloadFolder?.(userId).catch(() => undefined);
    dispatch(
      mainNavigationActions.changeCurrentPage(PageNames.ActivityNavigator, PageIds.ActivityNavigator, false),
    );
  };
