import { formatDateTime } from 'component-kit/utils/formatDateTime';
import type { EcoTripScore } from './ecoRecords';

export type Translate = (key: string, defaultText: string) => string;

export const dataFormat = {
  yearMonthDate: 'YYYY-MM-DD',
  localTimeStamp: 'YYYY-MM-DD HH:mm:ss',
  dateShortMonth: 'DD MMM',
  dateShortFormat: 'ddd DD MMM YYYY',
} as const;

export const TimeFormat = { _12HoursFormat: 'hh:mm a', _24HoursFormat: 'HH:mm' } as const;

export const Labels = {
  yourRank: 'Your Rank',
  ecoTrips: 'Eco trips',
  ranking: 'Ranking',
  latestTrips: 'Latest trips',
  tripDetails: 'Trip Details',
  detailedScore: 'Detailed score',
  averageScore: 'Average score (total of 100)',
  date: 'Date',
} as const;

/** Shown for a figure that the backend has not sent. */
export const missing = '-';

export function withUnit(amount: number | string | undefined, unit = ''): string {
  return amount === undefined ? missing : `${amount}${unit}`;
}

export const kilometres = (t: Translate) => t('ecoReporting.tripDistanceText.km', 'Km');

export function getFormattedDate(date: string | undefined, timeZone?: string): string {
  return formatDateTime(date, dataFormat.dateShortFormat, timeZone) || missing;
}

export function getFormattedTime(date: string | undefined, timeZone?: string): string {
  return formatDateTime(date, TimeFormat._24HoursFormat, timeZone) || missing;
}

export function getTimeSpan({ tripStartDate, tripEndDate }: EcoTripScore, timeZone?: string): string {
  return `${getFormattedTime(tripStartDate, timeZone)} - ${getFormattedTime(tripEndDate, timeZone)}`;
}

/** A trip's time in UTC. Trips have the time of the device's clock. Nothing if the text is no time. */
export function getEcoUTCDateTime(text = ''): string | undefined {
  const date = new Date(text.replace(' ', 'T'));
  return Number.isNaN(date.getTime()) ? undefined : date.toISOString().replace('.000Z', 'Z');
}

/** For example "1 hrs 1.37 mins". */
export function convertEcoMinsToDaysHrsMins(minutes: number, t: Translate): string {
  // In hundredths, since rounding at the end could give 60 minutes, or 1.3699999.
  const hundredths = Math.round(minutes * 100);
  const days = Math.floor(hundredths / 144_000);
  const hours = Math.floor(hundredths / 6000) % 24;
  const parts = [`${(hundredths % 6000) / 100} ${t('eco.dateTime.minute', 'mins')}`];
  if (hours !== 0) parts.unshift(`${hours} ${t('eco.dateTime.hour', 'hrs')}`);
  if (days !== 0) parts.unshift(`${days} ${t('dateTime.day', 'd')}`);
  return parts.join(' ');
}

/** The text below a trip's title in the list. */
export function formatTripSubtitle(
  trip: EcoTripScore,
  timeZone: string | undefined,
  t: Translate,
  isScoreTab: boolean,
): string {
  const time = isScoreTab
    ? formatDateTime(trip.tripStartDate, TimeFormat._12HoursFormat, timeZone) || missing
    : getTimeSpan(trip, timeZone);
  return `${time} (${withUnit(trip.tripDistance, kilometres(t))})`;
}
