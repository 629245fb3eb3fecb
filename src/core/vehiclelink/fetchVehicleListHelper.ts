import { notBuilt } from '../notBuilt';
import type { RecentVehicleCache } from './vehicleLinkTypes';

/** Asks for a page of the organisation's vehicles. */
export const fetchVehicleListHelper: (
  recentVehicleCache?: RecentVehicleCache,
  driverId?: string,
  offset?: number,
) => Promise<void> = () => notBuilt('fetchVehicleListHelper');
