import { hasLostVehicle } from '@/core/store/placeToReport';
import { store } from '@/core/store/store';
import type { DriveStateResult, LocationSample } from '../data/LocationSample';

/**
 * The sample for a log line. The office can fetch the log files, and must not learn there either where a driver goes who
 * has lost his vehicle.
 */
export const toLoggedSample = (sample: LocationSample): Partial<LocationSample> =>
  hasLostVehicle(store.getState())
    ? { ...sample, latitude: undefined, longitude: undefined, places: undefined }
    : sample;

export const toLoggedState = ({ state, location }: DriveStateResult) => ({
  state,
  location: location && toLoggedSample(location),
});
