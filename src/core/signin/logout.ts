import { notBuilt } from '../notBuilt';
import type { AppThunk } from '../store/AppStore';
import type { ForcedLogoutData } from './signInTypes';

/** Finishes the sign-out. A forced one sends no unlink. */
export const logout: (forced?: ForcedLogoutData | boolean, keepPending?: boolean) => AppThunk<Promise<void>> =
  () => notBuilt('logout');
