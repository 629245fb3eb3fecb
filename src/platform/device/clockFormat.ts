import { getCalendars } from 'expo-localization';

/** Whether the device is set to show the time in 24 hours. */
export function uses24HourClock(): boolean {
  return getCalendars()[0]?.uses24hourClock !== false;
}
