import { dateHelper } from 'component-kit/utils/dateHelper';
import type { Activity } from '@/core/activity/Activity';
import { Vehicle } from '@/core/activity/Activity';

/** The activities on one vehicle on one day, without a change of the vehicle in between. */
export interface ActivitySection {
  key: number;
  vehicle: Vehicle;
  data: Activity[];
}

/** Heights in the history list, from which the scroll offset of an activity is calculated. */
const headerHeight = 53;
const rowHeight = 115;
const gapHeight = 16;

const unknownVehicleId = -1;

/** Groups a list of activities, newest first, into sections. Writes into each activity its place in the list. */
export function groupActivitiesByVehicle(
  activities: readonly Activity[],
  timeZone?: string,
): ActivitySection[] {
  const sections: ActivitySection[] = [];
  let offset = 0;
  for (const [listIndex, activity] of activities.entries()) {
    const { startTime = 0 } = activity;
    const vehicle =
      activity.vehicle ?? new Vehicle(unknownVehicleId, 'Unknown vehicle code', 'Unknown license plate');
    let section = sections.at(-1);
    const previous = section?.data.at(-1);
    const continues =
      previous &&
      section?.vehicle.id === vehicle.id &&
      dateHelper.areDatesOnSameDay(startTime, previous.startTime ?? 0, timeZone);
    if (section && continues) {
      offset += gapHeight;
    } else {
      section = { key: sections.length, vehicle, data: [] };
      sections.push(section);
      offset += headerHeight;
    }
    Object.assign(activity, {
      sectionItemIndex: section.data.length,
      sectionIndex: section.key,
      listIndex,
      scrollOffsetY: offset,
    });
    section.data.push(activity);
    offset += rowHeight;
  }
  return sections;
}
