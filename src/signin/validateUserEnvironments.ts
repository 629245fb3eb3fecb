import { appConstants } from '@/core/constants/appConstants';
import { userTokenClaims } from '@/core/constants/userTokenClaims';
import { awaitDuties } from '@/core/duties';
import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import type { AppThunk } from '@/core/store/storeTypes';
import { currentSession } from './currentSession';
import { isDovraOnlyDriver, isQuillonOnlyDriver } from './driverAccess';
import type { Claims } from './signInTypes';
import type { AuthAction } from './state/authActions';
import { auth0ActionTypes } from './state/authActions';
import { storeText } from './storeText';
import { updateSelectedAppVersion } from './updateSelectedAppVersion';

/**
 * Finds out the driver's platform from the claims. A driver whom both platforms know chooses later. The loader stays on
 * until then, and until the backend has told the driver's status.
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
        await (await awaitDuties()).createDownloadFolder(userId);
      } catch (error) {
        logger.error(LogFeatures.LOGIN, 'validateUserEnvironments | no download folder: ', String(error));
      }
      await storeText('userId', userId);
      if (session !== currentSession()) return;
      if (!isLoaderShown) dispatch(updateSelectedAppVersion(versions.v2, claims));
      // The answer about the driver's status may have chosen the platform already.
      else if (!getState().auth.selectedAppVersion) showLoader();
    }
  };
