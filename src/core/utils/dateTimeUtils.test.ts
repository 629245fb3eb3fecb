import { dateHelper } from 'component-kit/utils/dateHelper';
import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest';
import * as utils from './dateTimeUtils';

const t = (_key: string, defaultText: string) => defaultText;
const secondsOf = (text: string) => utils.getSecondsSince2000(new Date(text));

beforeEach(() => void vi.useFakeTimers({ now: new Date('2023-05-17T10:00:00Z') }));

afterEach(() => {
  vi.useRealTimers();
  dateHelper.setDateLocale('en');
});

test('seconds since 2000 and the date-time texts of the backend are read and written in UTC', () => {
  expect(secondsOf('2000-01-01T00:00:00Z')).toBe(0);
  expect(utils.secondsSince2000ToDateTime(86399)).toBe('2000-01-01 23:59:59');
  expect(utils.getDateTime('2023-05-17 06:00:05').toISOString()).toBe('2023-05-17T06:00:05.000Z');
  expect(utils.getTimeFromCreateDatetime('2023-05-17 06:00:05', 'Europe/Amsterdam')).toBe('08:00');
  expect(utils.getUtcDateStringYYYYMMDD(undefined)).toBeUndefined();
});

test('one English planning date leaves all others in the language of the driver', () => {
  dateHelper.setDateLocale('nl');
  const seconds = secondsOf('2023-05-17T06:00:00Z');
  expect(utils.getY2KFormattedDate(seconds, 'ddd DD/MM HH:mm', 'Europe/Amsterdam')).toBe('WED 17/05 08:00');
  expect(dateHelper.formatDateTime(new Date(), 'dddd')).toBe('woensdag');
});

test.each([
  ['a whole day', '2023-05-17T00:00:00Z', secondsOf('2023-05-18T00:00:00Z'), '2023 May 17 - 2023 May 18'],
  ['hours', '2023-05-17T08:00:00Z', secondsOf('2023-05-17T09:30:00Z'), '2023 May 17, 08:00:00 - 09:30:00'],
  [
    'more than a day',
    '2023-05-17T08:00:00Z',
    secondsOf('2023-05-19T09:00:00Z'),
    '2023 May 17, 08:00:00 - 2023 May 19, 09:00:00',
  ],
  ['no end, from midnight', '2023-05-17T00:00:00Z', utils.MAX_JS_INDEX, '2023 May 17'],
  ['no end, from eight', '2023-05-17T08:00:00Z', utils.MAX_JS_INDEX, '2023 May 17, 08:00:00'],
])('the execution time of a stop names only what differs: %s', (_, start, end, expected) => {
  expect(utils.displayDateTime(secondsOf(start), end, 'UTC', t)).toBe(expected);
});

test.each([
  ['2023-05-17 01:00:00', 'Today'],
  ['2023-05-16 23:30:00', 'Today'],
  ['2023-05-16 12:00:00', 'Yesterday'],
  ['2023-01-08 12:00:00', 'Sun, 08 Jan'],
  ['2022-12-31 12:00:00', '31 Dec 2022'],
])('messages of %s stand under "%s"', (text, expected) => {
  expect(utils.getDividerDateFormat(t, text, 'Europe/Amsterdam')).toBe(expected);
});

describe('durations', () => {
  test.each([
    [-2, '0s', false],
    [59, '59s', false],
    [60, '60s', false],
    [299, '4min', false],
    [300, '5min', true],
    [3600, '60min', true],
    [3601, '1hr', true],
    [86401, '1d', true],
    [2592001, '1m', true],
    [31536001, '1y', true],
  ])('%i seconds ago is shown as %s, with an alert: %s', (age, value, alert) => {
    expect(utils.timeSince(Date.now() / 1000 - age, t)).toEqual({ value, alert });
  });

  test('an unknown instant has no age', () => {
    expect(utils.timeSince(undefined, t)).toEqual({ value: '0s', alert: false });
  });

  test.each([
    [0, '0m'],
    [30, '0h'],
    [90, '1m'],
    [3600, '1h'],
    [3660, '1h 1m'],
    [5400, '1h 30m'],
  ])('%i seconds last %s', (seconds, expected) => {
    expect(utils.secondsDifferenceToHours(seconds)).toBe(expected);
  });

  test('days are not rounded, and hours and minutes drop the seconds', () => {
    expect([utils.daysDifference(1.5), utils.daysDifference(1, 2)]).toEqual(['1.5d', '0d']);
    expect(utils.getTimeStringFromSeconds(3725)).toBe('01:02');
    expect(utils.getTimeStringFromSeconds(3725, false, 'h')).toBe('1h02');
  });
});

test.each([
  ['its own time stamp', { timeStamp: 5, linkEvent: { serverTime: '2023-05-17T06:00:00Z' } }, 5],
  ['the manual request', { manualRequestTime: '1970-01-01T00:00:01Z', linkEvent: {} }, 1000],
  [
    'the server, also for a tachograph card',
    {
      linkEvent: { serverTime: '1970-01-01T00:00:01Z' },
      unlinkEvent: { method: 1, obcTime: '1970-01-01T00:00:09Z', serverTime: '1970-01-01T00:00:02Z' },
    },
    2000,
  ],
  ['nothing', {}, Number.NaN],
])('a vehicle link event takes its time from %s', (_, event, expected) => {
  expect(utils.getTimestampFromEvent(event)).toBe(expected);
});
