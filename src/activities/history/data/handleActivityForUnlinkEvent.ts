import { store } from '@/core/store/store';
import type { DriverLinkEvent } from '@/vehiclelink/vehicleLinkTypes';
import { updateActivityReducer } from './updateActivityReducer';

/** Ends the newest trip and its running activity at the moment when the driver took his card out of the vehicle. */
export function handleActivityForUnlinkEvent({ unlinkEvent }: Pick<DriverLinkEvent, 'unlinkEvent'>): void {
  const { activityGroup, tripsLocations } = store.getState().activities;
  const [newest, ...older] = activityGroup;
  const endTime = unlinkEvent?.obcTime;
  if (!newest || !endTime) return;
  const [last] = tripsLocations;
  const endPosition = last ? { latitude: last.latitude, longitude: last.longitude } : null;
  const data = newest.data.map((activity) =>
    activity.endTime ? activity : { ...activity, endTime, endPosition },
  );
  updateActivityReducer(tripsLocations, [{ ...newest, data, endDate: endTime }, ...older]);
}
