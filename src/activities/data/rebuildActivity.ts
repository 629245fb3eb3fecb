import { Activity } from '@/core/activity/Activity';

/** An activity after a way through JSON. */
export type StoredActivity = Omit<Activity, 'startTime' | 'endTime'> & {
  startTime?: string;
  endTime?: string;
};

export function rebuildActivity(stored: StoredActivity): Activity {
  return Object.assign(new Activity(), stored, {
    startTime: toDate(stored.startTime),
    endTime: toDate(stored.endTime),
  });
}

function toDate(text: string | undefined): Date | undefined {
  return text ? new Date(text) : undefined;
}
