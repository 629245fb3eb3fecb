import { notBuilt } from '../../core/notBuilt';
import type { AppThunk } from '../../core/store/AppStore';

export const driveStateActions = {
  /** Reads where the driver has been from the database. */
  loadLocations: (): AppThunk<Promise<void>> => async () => notBuilt('loadLocations'),
};
