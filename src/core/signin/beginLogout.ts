import { notBuilt } from '../notBuilt';
import type { AppThunk } from '../store/AppStore';
import type { ForcedLogoutData } from './signInTypes';

/**
 * Starts the sign-out; its end shows in `loggedInState`. With `keepPending` the unlink of the vehicle is kept
 * and sent from the sign-in page.
 */
export const beginLogout: (data?: ForcedLogoutData | true, keepPending?: boolean) => AppThunk<Promise<void>> =
  () => notBuilt('beginLogout');
