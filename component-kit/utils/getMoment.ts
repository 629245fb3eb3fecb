import { getDateLocale } from './dateLocale';
import { moment } from './moment';

/** An instant: a date, milliseconds since 1970, or an ISO text (device time when it names no zone). */
export type DateInput = Date | number | string;

/** The instant as seen in the time zone; without a known zone, as the device sees it. */
export function getMoment(date: DateInput, timeZone?: string): moment.Moment {
  const instant = typeof date === 'string' ? moment(date, moment.ISO_8601) : moment(date);
  instant.locale(getDateLocale());
  return timeZone && moment.tz.zone(timeZone) ? instant.tz(timeZone) : instant;
}
