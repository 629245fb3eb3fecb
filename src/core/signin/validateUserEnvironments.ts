import { notBuilt } from '../notBuilt';
import type { AppThunk } from '../store/AppStore';
import type { Claims } from './signInTypes';

/** First step of the choice of the app's generation. */
export const validateUserEnvironments: (claims: Claims, isLoaderShown?: boolean) => AppThunk<Promise<void>> =
  () => notBuilt('validateUserEnvironments');
