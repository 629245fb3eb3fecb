import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import { store } from '@/core/store/store';
import { companyActions } from '@/signin/state/companyActions';
import type { RecentVehicleCache } from './vehicleLinkTypes';

const rememberedVehicles = 3;
const rememberedDrivers = 2;

/** Remembers the vehicle as the driver's latest choice. */
export function addRecentVehicle(
  driverId: string,
  vehicle: { assetId: string },
  cache: RecentVehicleCache,
): void {
  const ofDriver = cache.find((entry) => Object.hasOwn(entry, driverId))?.[driverId] ?? [];
  const vehicles = [...ofDriver.filter(({ assetId }) => assetId !== vehicle.assetId), vehicle];
  logger.info(LogFeatures.QUESTIONPATH, 'SelectVehicle | recentVehicleArray', vehicles);
  const latest = vehicles.slice(-rememberedVehicles);
  logger.info(LogFeatures.QUESTIONPATH, 'SelectVehicle | recentVehicleArray', latest);

  const others = cache.filter((entry) => !Object.hasOwn(entry, driverId));
  const newCache = [...others, { [driverId]: latest }].slice(-rememberedDrivers);
  store.dispatch(companyActions.setVehicleCache(newCache));
}
