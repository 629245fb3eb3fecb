import { appConstants } from '../constants/appConstants';
import { userTokenClaims } from '../constants/userTokenClaims';
import { featureDuties } from '../featureDuties';
import { LogFeatures } from '../logging/LogFeatures';
import { logger } from '../logging/logger';
import type { AppThunk } from '../store/AppStore';
import { currentSession } from './currentSession';
import { isDovraOnlyDriver, isQuillonOnlyDriver } from './driverAccess';
import type { Claims } from './signInTypes';
import type { AuthAction } from './state/AuthAction';
import { auth0ActionTypes } from './state/auth0ActionTypes';
import { storeText } from './storeText';
import { updateSelectedAppVersion } from './updateSelectedAppVersion';

/**
 * First step of the choice of the app's generation. Whom both platforms know chooses later; until then, and until
 * the backend has told the driver's status, the loader stays on.
 */
export const validateUserEnvironments =
  (claims: Claims, isLoaderShown = false): AppThunk<Promise<void>> =>
  async (dispatch, getState) => {
    const showLoader = () =>
      dispatch({ type: auth0ActionTypes.setAuthenticationLoader, payload: true } satisfies AuthAction);
    const { versions } = appConstants;
    const session = currentSession();
    if (!isLoaderShown) showLoader();
    if (isDovraOnlyDriver(claims)) {
      logger.info(LogFeatures.LOGIN, 'validateUserEnvironments | dovraOnlyDriver');
      dispatch(updateSelectedAppVersion(versions.v1, claims));
    } else if (isQuillonOnlyDriver(claims)) {
      logger.info(LogFeatures.LOGIN, 'validateUserEnvironments | quillonOnlyDriver');
      const userId = String(getState().auth.user?.[userTokenClaims.quillon] ?? '');
      try {
        await featureDuties.createDownloadFolder?.(userId);
      } catch (error) {
        logger.error(LogFeatures.LOGIN, 'validateUserEnvironments | no download folder: ', String(error));
      }
      await storeText('userId', userId);
      if (session !== currentSession()) return;
      if (!isLoaderShown) dispatch(updateSelectedAppVersion(versions.v2, claims));
      // The driver's status may have settled it already.
      else if (!getState().auth.selectedAppVersion) showLoader();
    }
  };
