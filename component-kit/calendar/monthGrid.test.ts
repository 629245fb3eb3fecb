/*
 * Checks the size and the filling days of the month grid, moves across the turn of a year, and the
 * counting of days over a clock change.
 */
import { expect, it } from 'vitest';
import { daysBetween } from './CalendarDay';
import { monthGrid, moveMonth } from './monthGrid';

const shown = (year: number, month: number, firstDayOfWeek?: number) => {
  const cells = monthGrid(year, month, firstDayOfWeek).flat();
  const inMonth = cells.filter((cell) => cell.inMonth);
  // `before` is the index of the first day of the month, and so the number of filling days ahead
  // of it.
  return { count: cells.length, first: cells[0], before: cells.indexOf(inMonth[0]!), days: inMonth.length };
};

// February 2024 begins on a Thursday (4), so weeks from Monday (1) need 4 - 1 = 3 filling days.
it.each([
  ['a leap February that begins on a Thursday', 2024, 2, 1, 3, 29],
  ['a month that begins on a Sunday', 2024, 9, 1, 6, 30],
  ['the same month in weeks from Sunday on', 2024, 9, 0, 0, 30],
  ['a month that begins on a Monday', 2024, 7, 1, 0, 31],
])('shows %s in 42 days', (_, year, month, firstDayOfWeek, before, days) => {
  expect(shown(year, month, firstDayOfWeek)).toMatchObject({ count: 42, before, days });
});

it('fills the first week of January with days of the last year', () => {
  expect(shown(2025, 1).first).toEqual({ year: 2024, month: 12, day: 30, inMonth: false });
});

it('moves over the turn of the year', () => {
  expect(moveMonth(2024, 12, 1)).toEqual({ year: 2025, month: 1 });
  expect(moveMonth(2024, 1, -1)).toEqual({ year: 2023, month: 12 });
});

it('counts whole days when the clock changes between them', () => {
  // Where summer time starts on 31 March 2024, only 47 hours lie between these midnights.
  expect(daysBetween({ year: 2024, month: 3, day: 30 }, { year: 2024, month: 4, day: 1 })).toBe(2);
});
