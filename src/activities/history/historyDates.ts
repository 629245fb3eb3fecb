import type { Translate } from 'component-kit/i18n/TranslateContext';
import { formatDateTime } from 'component-kit/utils/formatDateTime';
import type { TripActivity } from './ActivityTrip';

type DateValue = string | Date;

/** The text with the times of the activity and its duration. */
export function formattedTime(
  { startTime, endTime }: Pick<TripActivity, 'startTime' | 'endTime'>,
  timeZone: string | undefined,
  t: Translate,
): string {
  const start = formatDateTime(startTime, 'HH:mm', timeZone);
  if (!endTime) return `${start} - ${t('activity2point0.history.Now', 'Now')}`;
  const duration = convertMinsToDaysHrsMins(getTimeDifference(endTime, startTime), t);
  return `${start} - ${formatDateTime(endTime, 'HH:mm', timeZone)} (${duration})`;
}

export function convertMinsToDaysHrsMins(minutes: number, t: Translate): string {
  const days = Math.floor(minutes / 1440);
  const hours = Math.floor(minutes / 60) % 24;
  const parts = [`${minutes % 60}${t('activity2point0.dateTime.minute', 'm')}`];
  if (hours !== 0) parts.unshift(`${hours}${t('activity2point0.dateTime.hour', 'h')}`);
  if (days !== 0) parts.unshift(`${days}${t('activity2point0.dateTime.day', 'd')}`);
  return parts.join(' ');
}

/** Minutes from b to a, with fractions. */
export function getDateTimeDifference(a: DateValue, b: DateValue): number {
  return (timeOf(a) - timeOf(b)) / 60_000;
}

/** Whole minutes between a and b. */
export function getTimeDifference(a: DateValue, b: DateValue): number {
  return Math.round(Math.abs(getDateTimeDifference(a, b)));
}

/** Whether both are on one day of the device's calendar; without `b` that day is today. */
export function isSameDate(a: DateValue, b?: DateValue | null): boolean {
  return new Date(a).toDateString() === (b ? new Date(b) : new Date()).toDateString();
}

/** The time as a text in UTC. A text without a time zone is taken for UTC. */
export function getUTCDateTime(value: DateValue): string {
  const instant = typeof value === 'string' ? value.replace(/^([\d-]+)[T ]([\d:.]+)$/, '$1T$2Z') : value;
  return new Date(instant).toISOString();
}

export function addSecondsToIsoString(text: string, seconds: number): string {
  return new Date(timeOf(text) + seconds * 1000).toISOString();
}

/** Compares points in time, since the same one can be written in several ways. */
export function compareDates(a: DateValue, b: DateValue, operator: string): boolean {
  const difference = timeOf(a) - timeOf(b);
  switch (operator) {
    case '<':
      return difference < 0;
    case '>':
      return difference > 0;
    case '=':
      return difference === 0;
    case '<=':
      return difference <= 0;
    case '>=':
      return difference >= 0;
    default:
      return false;
  }
}

const timeOf = (value: DateValue) => new Date(value).getTime();
