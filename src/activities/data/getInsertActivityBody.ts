import type { Activity } from './Activity';

/** How the backend takes an activity, as JSON text. */
export function getInsertActivityBody(activity: Activity): string {
  const { actionId, vehicle, longitude, latitude, startTime, odoMeter } = activity;
  return JSON.stringify({
    actionId: String(actionId),
    vehicleId: String(vehicle?.id),
    location: { longitude, latitude },
    creationTimestamp: startTime?.toISOString(),
    odoMeter: odoMeter || undefined,
  });
}
