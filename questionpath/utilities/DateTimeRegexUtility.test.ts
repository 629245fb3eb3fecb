/*
 * Checks which format is found for a mask that names one, for expressions with and without
 * anchors, and for masks that fit none.
 */
import { expect, it } from 'vitest';
import { DateTimeRegexUtility } from './DateTimeRegexUtility';

const day = '(0[1-9]|[12]\\d|3[01])';
const month = '(0[1-9]|1[0-2])';
const time = '([01]\\d|2[0-3])\\.[0-5]\\d';

// No case passes an explanation, so the first fitting sample decides. A lone "(" cannot be
// compiled and must give undefined, not an error.
it.each([
  ['dd-mm-yyyy hh.MM', DateTimeRegexUtility.DateTime],
  [`^${day}-${month}-\\d{4} ${time}$`, DateTimeRegexUtility.DateTime],
  [`${month}-${day}-\\d{4} ${time}`, DateTimeRegexUtility.DateTimeUs],
  [`\\d{4}-${month}-${day} ${time}`, DateTimeRegexUtility.DateTimeReversed],
  [`${day}-${month} ${time}`, DateTimeRegexUtility.DateTimeShort],
  [`${day}-${month}-\\d{4}`, DateTimeRegexUtility.Date],
  [`${month}-${day}-\\d{4}`, DateTimeRegexUtility.DateUs],
  [`\\d{4}-${month}-${day}`, DateTimeRegexUtility.DateReversed],
  [time, DateTimeRegexUtility.HoursMinutes],
  ['[A-Z]{2}\\d{4}', undefined],
  ['(', undefined],
  [undefined, undefined],
])('finds the format of the mask %s', (regex, format) => {
  expect(DateTimeRegexUtility.getDateTimeMaskText(regex)).toBe(format);
});
