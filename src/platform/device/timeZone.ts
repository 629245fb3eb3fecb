import { getCalendars } from 'expo-localization';

const readZone = () => getCalendars()[0]?.timeZone;

let lastZone = readZone();
let looks = 0;

/**
 * Tells whether the phone has come to another time zone since the last question. The engine goes on with the one that it
 * knows, and asks the system only when it has to write a day that is far from those before. So it gets such a day.
 */
export function hasNewTimeZone(): boolean {
  looks += 1;
  new Date(Date.UTC(2030, 0, 60 * (looks % 40))).getHours();
  const zone = readZone();
  const isNew = zone !== lastZone;
  lastZone = zone;
  return isNew;
}
