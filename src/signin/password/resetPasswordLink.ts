import { driverBFFRoutes } from '@/core/bff/driverBFFRoutes';
import { httpStatusCodes } from '@/core/bff/HttpResponse';
import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import type { AppThunk } from '@/core/store/storeTypes';
import { askProvider } from '../provider/providerRequests';
import { auth0Realms } from '../signInTypes';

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
