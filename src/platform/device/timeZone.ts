import { getCalendars } from 'expo-localization';

const readZone = () => getCalendars()[0]?.timeZone;

let lastZone = readZone();
let looks = 0;

/**
 * Whether the phone has entered another time zone since the last call. The JavaScript engine keeps the zone that it
 * knows, and asks the system only when it formats a date that is far from the earlier ones. So it is made to format
 * one.
 */
export function hasNewTimeZone(): boolean {
  looks += 1;
  new Date(Date.UTC(2030, 0, 60 * (looks % 40))).getHours();
  const zone = readZone();
  const isNew = zone !== lastZone;
  lastZone = zone;
  return isNew;
}
