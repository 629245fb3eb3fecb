/*
 * Replays taps on days of March 2024 to check how a range is begun, ended or replaced, and then
 * checks the place of single days within a range.
 */
import { expect, it } from 'vitest';
import { chooseDay, type DayRange, placeInRange } from './dayRange';

const march = (day: number) => ({ year: 2024, month: 3, day });

/**
 * Starts from an empty range and feeds each result into the next tap: 7, 14, 20 gives 7, then 7 to
 * 14, then 20 alone.
 */
const tap = (days: number[], maxPeriodInDays?: number) =>
  days.reduce<DayRange>((range, day) => chooseDay(range, march(day), maxPeriodInDays), {});

// The limit counts both ends: 7 to 13 are seven days, 7 to 14 are eight.
it.each([
  ['one day', [7], undefined, { begin: march(7) }],
  ['a later day ends the range', [7, 14], undefined, { begin: march(7), end: march(14) }],
  ['the same day twice is a range of one day', [7, 7], undefined, { begin: march(7), end: march(7) }],
  ['an earlier day begins anew', [7, 5], undefined, { begin: march(5) }],
  ['a day after a complete range begins anew', [7, 14, 20], undefined, { begin: march(20) }],
  ['seven days fit into seven days', [7, 13], 7, { begin: march(7), end: march(13) }],
  ['an eighth day begins anew', [7, 14], 7, { begin: march(14) }],
])('%s', (_, days, maxPeriodInDays, range) => {
  expect(tap(days, maxPeriodInDays)).toEqual(range);
});

it('knows where in the range a day lies', () => {
  const places = (range: DayRange) => [6, 7, 8, 9, 10].map((day) => placeInRange(march(day), range));
  expect(places({ begin: march(7), end: march(9) })).toEqual([
    'outside',
    'first',
    'inside',
    'last',
    'outside',
  ]);
  // Without an end, the begin counts as the end too.
  expect(places({ begin: march(7) })).toEqual(['outside', 'only', 'outside', 'outside', 'outside']);
  expect(places({})).toEqual(Array(5).fill('outside'));
});
