import { getDateLocale } from './dateLocale';
import { moment, provideLocale } from './moment';
import table from './timeZones.json';

/** An instant: a date, milliseconds since 1970, or an ISO text (device time when it names no zone). */
export type DateInput = Date | number | string;

/** The instant as seen in the time zone; without a known zone, as the device sees it. */
export function getMoment(date: DateInput, timeZone?: string): moment.Moment {
  const instant = typeof date === 'string' ? moment(date, moment.ISO_8601) : moment(date);
  instant.locale(provideLocale(getDateLocale()));
  return timeZone && provideZone(timeZone) ? instant.tz(timeZone) : instant;
}

/**
 * Makes the zone known, if there is one of that name. The zones come from a table, not from `Intl`: each phone has a
 * part of that, and rules as old as its system.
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
 * The table does not run out: clocks change on days like the last Sunday of March, so a later year goes as the last
 * one of the table in which March begins on the same day of the week.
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
