/*
 * Tests the date functions through `dateHelper` and `formatDateTime`, on a clock that is held
 * still. Most cases pass a time zone, so that they don't depend on the device, and the others
 * build their dates in device time. The language of dates is shared module state, which is set
 * back before each test.
 */
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { translateToEnglish } from '../i18n/TranslateContext';
import { dateHelper } from './dateHelper';
import { DateRanges } from './dateRanges';
import { formatDateTime } from './formatDateTime';

/**
 * Months count from 0, so this is 31 March, 22:05:09 UTC. In Brussels, at +02:00, it is already
 * 00:05 on 1 April, and in New York, at -04:00, it is 18:05 on 31 March.
 */
const sundayEvening = Date.UTC(2024, 2, 31, 22, 5, 9);

beforeEach(() => {
  vi.useFakeTimers();
  vi.setSystemTime(new Date(2024, 4, 15, 13, 30));
  // Also clears a language that was set for one text only and not yet used.
  dateHelper.setDateLocale('en');
});

afterEach(() => {
  vi.useRealTimers();
});

describe('formatDateTime', () => {
  it.each([
    ['DD MMM YYYY', 'Europe/Brussels', '01 Apr 2024'],
    ['d MMM yyyy', 'Europe/Brussels', '1 Apr 2024'],
    ['ddd, DD MMM HH:mm', 'UTC', 'Sun, 31 Mar 22:05'],
    ['hh:mm A - MMM DD, YYYY', 'America/New_York', '06:05 PM - Mar 31, 2024'],
    ['hh:mm a', 'America/New_York', '06:05 pm'],
    ['YYYYMMDDHHmmss', 'UTC', '20240331220509'],
    ['Z', 'Asia/Kolkata', '+05:30'],
  ])('writes %s in %s', (format, timeZone, text) => {
    expect(formatDateTime(sundayEvening, format, timeZone)).toBe(text);
    expect(formatDateTime(new Date(sundayEvening), format, timeZone)).toBe(text);
  });

  it('writes an unknown or missing time zone in device time, and nothing for no date', () => {
    // Built in device time, so that 12:00 is expected wherever the tests run.
    const noon = new Date(2024, 0, 2, 12, 0);
    expect(formatDateTime(noon, 'DD HH:mm', '')).toBe('02 12:00');
    expect(formatDateTime(noon, 'DD HH:mm', 'Nowhere/Land')).toBe('02 12:00');
    expect(formatDateTime(undefined, 'DD HH:mm')).toBe('');
    // `NaN` is neither null nor undefined, so it is the `isValid` check that catches it.
    expect(formatDateTime(Number.NaN, 'DD HH:mm')).toBe('');
  });

  it('names months in the language of the app, Norwegian included', () => {
    // `no` is mapped to `nb`, `de-AT` is cut to `de`, and `xx` is not in the list and becomes
    // `en`.
    dateHelper.setDateLocale('no');
    expect(formatDateTime(Date.UTC(2024, 4, 17), 'D MMMM', 'UTC')).toBe('17 mai');
    dateHelper.setDateLocale('de-AT');
    expect(formatDateTime(Date.UTC(2024, 4, 17), 'D MMMM', 'UTC')).toBe('17 Mai');
    dateHelper.setDateLocale('xx');
    expect(formatDateTime(Date.UTC(2024, 4, 17), 'D MMMM', 'UTC')).toBe('17 May');
  });

  it('keeps the digits 0 to 9 in Arabic, because reports carry them', () => {
    // The Arabic locale of `moment` by itself writes Arabic-Indic digits.
    dateHelper.setDateLocale('ar');
    expect(formatDateTime(sundayEvening, 'YYYYMMDDHHmmss', 'UTC')).toBe('20240331220509');
  });

  it('returns to the language of the driver after one English text', () => {
    dateHelper.setDateLocale('fr');
    dateHelper.setDateLocale('en', true);
    // The order of these two lines matters: the first text uses up the English setting, so the
    // same date then comes out in French.
    expect(formatDateTime(Date.UTC(2024, 1, 1), 'MMMM', 'UTC')).toBe('February');
    expect(formatDateTime(Date.UTC(2024, 1, 1), 'MMMM', 'UTC')).toBe('février');
  });
});

describe('calendar days', () => {
  it('are those of the time zone', () => {
    // These instants lie on either side of midnight in UTC, but in Brussels, at +01:00, they are
    // 00:30 and 01:30 on 2 January.
    const late = Date.UTC(2024, 0, 1, 23, 30);
    const next = Date.UTC(2024, 0, 2, 0, 30);
    expect(dateHelper.areDatesOnSameDay(late, next, 'UTC')).toBe(false);
    expect(dateHelper.areDatesOnSameDay(late, next, 'Europe/Brussels')).toBe(true);
    expect(dateHelper.isDateOfYesterday(late, next, 'UTC')).toBe(true);
    expect(dateHelper.isDateOfYesterday(late, next, 'Europe/Brussels')).toBe(false);
    // 23:30 UTC on 31 December 2023 is 00:30 on 1 January 2024 in Brussels, so only there do the
    // years agree.
    expect(dateHelper.isDateOfSameYear(Date.UTC(2023, 11, 31, 23, 30), late, 'UTC')).toBe(false);
    expect(dateHelper.isDateOfSameYear(Date.UTC(2023, 11, 31, 23, 30), late, 'Europe/Brussels')).toBe(true);
  });
});

describe('getDateRange', () => {
  it('ends a fixed range now', () => {
    // Equals the `Date.now()` inside `getDateRange`, because the fake clock does not advance by
    // itself.
    const now = new Date();
    expect(dateHelper.getDateRange(DateRanges.last24Hrs)).toEqual({
      type: DateRanges.last24Hrs,
      startTime: new Date(now.getTime() - 86_400_000),
      endTime: now,
    });
  });

  it('ends a custom range at the midnight it was given', () => {
    const begin = new Date(2024, 2, 7);
    const end = new Date(2024, 2, 14);
    // `endTime` stays at the start of 14 March and is not moved to the end of that day.
    expect(dateHelper.getDateRange(DateRanges.custom, begin, end)).toEqual({
      type: DateRanges.custom,
      startTime: begin,
      endTime: end,
    });
  });

  it('takes today for a custom range without days', () => {
    const midnight = new Date(2024, 4, 15);
    // With neither day given, the start falls back to today's midnight, and the end takes the
    // start.
    expect(dateHelper.getDateRange(DateRanges.custom)).toEqual({
      type: DateRanges.custom,
      startTime: midnight,
      endTime: midnight,
    });
  });

  it('has a name for the first kind, whose value is 0', () => {
    expect(dateHelper.getDateRangeTypeString(translateToEnglish, DateRanges.last24Hrs)).toBe('Last 24 hours');
  });
});

it('writes time spans with two digits, and more where the hours need them', () => {
  // The input is in seconds: 7500 is 2 hours and 5 minutes, and 360,000 is 100 hours, which must
  // not be cut to two digits.
  expect(dateHelper.getTimeSpanStringHHMM(7500)).toBe('02:05');
  expect(dateHelper.getTimeSpanStringHHMM(360_000)).toBe('100:00');
  expect(dateHelper.getTimeSpanStringHHMMSS(7505)).toBe('02:05:05');
});

it('expires at the instant itself', () => {
  // The clock stands still, so both sides are equal and the case tests the `=` in `<=`.
  expect(dateHelper.hasTimeExpired(Date.now())).toBe(true);
  expect(dateHelper.hasTimeExpired(Date.now() + 60_000)).toBe(false);
});

it('names the month of an index in the language of the app', () => {
  dateHelper.setDateLocale('nl');
  // Index 2 is March. Only three letters are compared, so a full stop after the short name makes
  // no difference.
  expect(dateHelper.getShortMonthName(translateToEnglish, 2).slice(0, 3)).toBe('mrt');
});
