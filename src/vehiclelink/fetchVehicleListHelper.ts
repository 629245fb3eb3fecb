import { vehicleLinkMessageTypes } from './vehicleLinkMessageTypes';
import { vehicleLinkStateSender } from './vehicleLinkStateSender';
import type { RecentVehicleCache } from './vehicleLinkTypes';

/** Fetches a page of the organisation's vehicles, and the vehicles that the driver chose last. */
export async function fetchVehicleListHelper(
  recentVehicleCache: RecentVehicleCache = [],
  driverId?: string,
  offset = 0,
): Promise<void> {
  const recent = driverId && recentVehicleCache.find((entry) => Object.hasOwn(entry, driverId))?.[driverId];
  const payload = recent ? { assetIds: [...recent] } : {};
  await vehicleLinkStateSender(vehicleLinkMessageTypes.fetchVehicles, { payload, offset });
}
