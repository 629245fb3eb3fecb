/*
 * Gathers the date functions of several modules in one object and adds a few built on
 * `formatDateTime` and `getMoment`. Texts and comparisons take an optional time zone, and without
 * one they use that of the device.
 */
import { check24HourFormat } from './clockFormat';
import { getDateLocale, setDateLocale } from './dateLocale';
import { getDateRange, getDateRangeTypeString } from './dateRanges';
import { formatDateTime } from './formatDateTime';
import { type DateInput, getMoment } from './getMoment';
import { moment, provideLocale } from './moment';
import { getTimeSpanStringHHMM, getTimeSpanStringHHMMSS } from './timeSpans';

/** The short name of a month (0 to 11) in the driver's language, from `moment` and not from a translation table. */
function getShortMonthName(_t: unknown, monthIndex: number): string {
  // Reads the lasting language, so one set for the next text only is neither used nor used up. The
  // format is passed along because some locales choose the short form by it.
  return (
    moment.localeData(provideLocale(getDateLocale())).monthsShort(moment([2000, monthIndex, 1]), 'MMM') ?? ''
  );
}

/**
 * Formats through `formatDateTime`, and so uses up a language set for the next text only.
 */
function getDateString(date: DateInput, timeZone?: string): string {
  return formatDateTime(date, 'DD MMM YYYY', timeZone);
}

function getTimeStringHHMM(date: DateInput, timeZone?: string): string {
  return formatDateTime(date, 'HH:mm', timeZone);
}

/**
 * The zone matters: 23:30 and 00:30 UTC are two days in UTC but one in Brussels.
 */
function areDatesOnSameDay(a: DateInput, b: DateInput, timeZone?: string): boolean {
  return getMoment(a, timeZone).isSame(getMoment(b, timeZone), 'day');
}

function isDateOfYesterday(date: DateInput, now: DateInput, timeZone?: string): boolean {
  // Subtracts a calendar day and not 24 hours, so a change of the clocks cannot skip a day.
  return getMoment(now, timeZone).subtract(1, 'day').isSame(getMoment(date, timeZone), 'day');
}

function isDateOfSameYear(date: DateInput, now: DateInput, timeZone?: string): boolean {
  return getMoment(date, timeZone).isSame(getMoment(now, timeZone), 'year');
}

function hasTimeExpired(milliseconds: number): boolean {
  return milliseconds <= Date.now();
}

export const dateHelper = {
  formatDateTime,
  setDateLocale,
  getDateRange,
  getDateRangeTypeString,
  getShortMonthName,
  getDateString,
  getTimeStringHHMM,
  getTimeSpanStringHHMM,
  getTimeSpanStringHHMMSS,
  areDatesOnSameDay,
  isDateOfYesterday,
  isDateOfSameYear,
  hasTimeExpired,
  getMoment,
  check24HourFormat,
};
