/*
 * Checks the path from a mask to a format, a picker mode, typed text and finally a date. Each
 * table row is one case, and the expected dates are built in device time, as the parser builds
 * them.
 */
import { DateTimeRegexUtility } from 'questionpath';
import { describe, expect, it } from 'vitest';
import { forceMaskOnInput, getDateTimePickerSelectionModeFromMask, getMaskFormat } from './dateTimeMasks';
import { getDateFromFeedback } from './startValues';

const { Date: Day, DateReversed, DateTimeShort, DateTimeUs, HoursMinutes } = DateTimeRegexUtility;

describe('the format of a date', () => {
  it.each([
    ['dd-mm-yyyy hh.mm', 'DD-MM-yyyy HH.mm', 'DATE_TIME'],
    [Day, 'DD-MM-yyyy', 'DATE'],
    ['\\d{4}-\\d{2}-\\d{2}', 'yyyy-MM-DD', 'DATE'],
    [HoursMinutes, 'HH.mm', 'TIME'],
    ['HH:mm', 'HH:mm', 'TIME'],
    ['week', 'week', 'DATE'],
  ])('of %s is %s, picked by %s', (text, format, mode) => {
    // A text that is no mask, such as "week", has to come back as it went in, and without HH or mm
    // in it the picker falls back to a day.
    expect(getMaskFormat(text)).toBe(format);
    expect(getDateTimePickerSelectionModeFromMask(format)).toBe(mode);
  });

  // Keys go in one at a time, "<" standing for backspace. For "1503" the text grows 1, 15-, 15-0,
  // 15-03-, so a separator appears as soon as its group is full. Backspace on "15-" gives "1",
  // because the hyphen takes its digit along.
  it.each([
    [Day, '', '1503', '15-03-'],
    [DateReversed, '', '202403', '2024-03-'],
    [DateTimeShort, '', '153', '15-3'],
    [HoursMinutes, '', '0930', '09.30'],
    ['HH:mm', '', '0930', '0930'],
    [Day, '', '15-03-2024', '15-03-2024'],
    [Day, '15-0', '<', '15-'],
    [Day, '15-', '<', '1'],
  ])('%s: after %s the driver types %s and gets %s', (format, start, keys, result) => {
    const text = [...keys].reduce((currentValue, key) => {
      // Needs a fresh object for each key, since forceMaskOnInput hands its result back by
      // overwriting newValue.
      const change = { currentValue, newValue: key === '<' ? currentValue.slice(0, -1) : currentValue + key };
      forceMaskOnInput(format, change);
      return change.newValue;
    }, start);
    expect(text).toBe(result);
  });

  // Months count from 0, so 2 is March. "15-03" has no year, and 31 February would roll over into
  // March; both have to give undefined rather than a neighbouring date.
  it.each([
    ['15-03-2024', Day, new Date(2024, 2, 15)],
    ['03-15-2024, 14.30', DateTimeUs, new Date(2024, 2, 15, 14, 30)],
    ['15-03', Day, undefined],
    ['31-02-2024', Day, undefined],
    ['15-03-2024', 'DD/MM/yyyy', undefined],
  ])('reads %s in %s', (text, format, date) => {
    expect(getDateFromFeedback(text, format)).toEqual(date);
  });
});
