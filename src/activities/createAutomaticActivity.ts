import { Activity, ActivityActionIds, Vehicle } from '@/core/activity/Activity';
import { store } from '@/core/store/store';
import type { LocationSample } from './data/LocationSample';

const { Driving, Standstill } = ActivityActionIds;
const names: Readonly<Record<number, string>> = { [Driving]: 'Driving', [Standstill]: 'Standstill' };

/** An activity on the driver's vehicle that follows from the drive state, and not from his choice. */
export function createAutomaticActivity(
  actionId: number,
  startTime: Date,
  { latitude, longitude }: Partial<Pick<LocationSample, 'latitude' | 'longitude'>> = {},
): Activity {
  const { user, vehicle } = store.getState().auth;
  return new Activity(
    undefined,
    undefined,
    actionId,
    names[actionId],
    vehicle && new Vehicle(Number(vehicle.id), vehicle.code, vehicle.licensePlate),
    startTime,
    undefined,
    undefined,
    latitude,
    longitude,
    user?.sub,
  );
}
