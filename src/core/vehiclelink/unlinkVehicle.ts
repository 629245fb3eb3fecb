import { notBuilt } from '../notBuilt';
import type { AppThunk } from '../store/AppStore';

export const unlinkVehicle: () => AppThunk<Promise<void>> = () => notBuilt('unlinkVehicle');
