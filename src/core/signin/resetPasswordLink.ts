import { driverBFFRoutes } from '../bff/driverBFFRoutes';
import { httpStatusCodes } from '../bff/httpConstants';
import { LogFeatures } from '../logging/LogFeatures';
import { logger } from '../logging/logger';
import type { AppThunk } from '../store/AppStore';
import { askProvider } from './askProvider';
import { auth0Realms } from './auth0Realms';

/** Asks for a mail with a reset link. Resolves with nothing when no answer came. */
export const resetPasswordLink =
  (email: string): AppThunk<Promise<boolean | undefined>> =>
  async (_dispatch, getState) => {
    try {
      const { auth0Config } = getState().auth;
      if (!auth0Config) throw new Error('No environment is chosen');
      const { domain, clientId } = auth0Config;
      const { statusCode } = await askProvider(domain, driverBFFRoutes.sendResetPasswordLink, {
        client_id: clientId,
        email,
        connection: auth0Realms.UMQuillon,
      });
      return statusCode === httpStatusCodes.success;
    } catch (failure) {
      logger.info(LogFeatures.RESETPASSWORD, ' api | exception ', String(failure));
      return undefined;
    }
  };
