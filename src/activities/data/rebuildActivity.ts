import { Activity } from '@/core/activity/Activity';

/** An activity as JSON leaves it. */
export type StoredActivity = Omit<Activity, 'startTime' | 'endTime'> & {
  startTime?: string;
  endTime?: string;
};

export function rebuildActivity(stored: StoredActivity): Activity {
  return new Activity(
    stored.id,
    stored.serverId,
    stored.actionId,
    stored.name,
    stored.vehicle,
    toDate(stored.startTime),
    toDate(stored.endTime),
    stored.location,
    stored.latitude,
    stored.longitude,
    stored.userId,
    stored.textId,
    stored.odoMeter,
  );
}

function toDate(text: string | undefined): Date | undefined {
  return text ? new Date(text) : undefined;
}
