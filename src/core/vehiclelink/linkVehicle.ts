import { notBuilt } from '../notBuilt';
import type { AppThunk } from '../store/AppStore';

/** Links a vehicle of the older platform by its code. */
export const linkVehicle: (vehicleCode: string) => AppThunk<Promise<void>> = () => notBuilt('linkVehicle');
