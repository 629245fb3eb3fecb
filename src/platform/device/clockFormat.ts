import { getCalendars } from 'expo-localization';

/** Whether the device writes the time from 0 to 23, as its owner has set it. */
export function uses24HourClock(): boolean {
  return getCalendars()[0]?.uses24hourClock !== false;
}
