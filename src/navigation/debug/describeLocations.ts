import { dateHelper } from 'component-kit/utils/dateHelper';
import type { LocationSample } from '../../activities/data/LocationSample';

const { formatDateTime, getTimeSpanStringHHMMSS } = dateHelper;
const timeFormat = 'yyyy/MM/DD HH:mm:ss';

/** A line for each, newest first, with the time since the one before it. The list is given oldest first. */
export function describeLocations(locations: readonly LocationSample[], timezone: string): string[] {
  return locations
    .map((location, index) => {
      const { time, latitude, longitude, speed, driveState } = location;
      const place = `${latitude.toFixed(7)}, ${longitude.toFixed(7)}`;
      const state = driveState ?? (speed > 0 ? '[Driving]' : '[Standstill]');
      const span = spanBetween(time, locations[index - 1]?.time);
      return `${formatDateTime(time, timeFormat, timezone)} - ${span}, ${place}, ${speed.toFixed(2)} kph, ${state}`;
    })
    .reverse();
}

/** A line for each in the order given, with the time to the next one. */
export function describeStoredLocations(locations: readonly LocationSample[], timezone: string): string[] {
  return locations.map(({ time, latitude, longitude }, index) => {
    const span = spanBetween(time, locations[index + 1]?.time);
    return `${formatDateTime(time, timeFormat, timezone)} - ${span} | ${latitude.toFixed(7)}, ${longitude.toFixed(7)}`;
  });
}

const spanBetween = (time: number, other: number | undefined) =>
  getTimeSpanStringHHMMSS(other === undefined ? 0 : (time - other) / 1000);
