import { getDateLocale } from './dateLocale';
import { moment, provideLocale } from './moment';
import table from './timeZones.json';

/** A date, milliseconds since 1970, or an ISO text. Without a zone, the text is in device time. */
export type DateInput = Date | number | string;

/** The date in the given time zone, or in that of the device if the zone is unknown. */
export function getMoment(date: DateInput, timeZone?: string): moment.Moment {
  const instant = typeof date === 'string' ? moment(date, moment.ISO_8601) : moment(date);
  instant.locale(provideLocale(getDateLocale()));
  return timeZone && provideZone(timeZone) ? instant.tz(timeZone) : instant;
}

/**
 * Adds the zone to `moment` and returns whether it exists. Not from `Intl`, because each phone has only some zones
 * there, with rules as old as its system.
 */
function provideZone(name: string): boolean {
  if (moment.tz.zone(name)) return true;
  for (const line of table.lines) {
    const rules = line.indexOf('|');
    if (!line.slice(0, rules).toLowerCase().split(' ').includes(name.toLowerCase())) continue;
    moment.tz.add(name + line.slice(rules));
  }
  const zone = moment.tz.zone(name);
  if (!zone) return false;
  const { abbr, parse, utcOffset } = zone;
  zone.abbr = (instant) => abbr.call(zone, withinTable(instant));
  zone.parse = (instant) => parse.call(zone, withinTable(instant));
  zone.utcOffset = (instant) => utcOffset.call(zone, withinTable(instant));
  return true;
}

/**
 * Moves an instant after the last year of the table into the table. Clocks change on days such as the last Sunday of
 * March, so a later year has the rules of the last one in which March begins on the same weekday.
 */
function withinTable(instant: number): number {
  const year = new Date(+instant).getUTCFullYear();
  if (!(year > table.lastYear)) return instant;
  const week = 7 * 86_400_000;
  const distanceTo = (other: number) => Date.UTC(year, 2) - Date.UTC(other, 2);
  let alike = table.lastYear;
  while (distanceTo(alike) % week > 0) alike -= 1;
  return instant - distanceTo(alike);
}
