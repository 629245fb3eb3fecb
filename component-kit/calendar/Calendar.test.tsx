/*
 * Drives the calendar through its labels and test ids, and judges it by what `onSave` receives and
 * by computed colours. The clock stands at 20 March 2024, which fixes the day that counts as today
 * and the month shown when no day is chosen.
 */
import { cleanup, fireEvent, render, screen } from '@testing-library/react';
import type { ComponentProps } from 'react';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { Calendar } from './Calendar';

beforeEach(() => {
  // Only `Date` is faked, so real timers keep running. `Date` counts months from 0, so 2 is March
  // here, while a `CalendarDay` has 3.
  vi.useFakeTimers({ toFake: ['Date'], now: new Date(2024, 2, 20, 13, 30) });
});

afterEach(() => {
  cleanup();
  vi.useRealTimers();
});

const march = (day: number) => ({ year: 2024, month: 3, day });
const tap = (label: string) => fireEvent.click(screen.getByLabelText(label));

/**
 * Returns a function that presses Save and gives the argument of the latest `onSave` call, so one
 * calendar can be saved several times in a test.
 */
function open(props: ComponentProps<typeof Calendar> = {}) {
  const onSave = vi.fn();
  render(<Calendar onSave={onSave} {...props} />);
  return () => {
    tap('Save');
    return onSave.mock.lastCall?.[0];
  };
}

it('starts with the days that were chosen before, and hands over the new ones', () => {
  // The end carries a time of 23:59:59, which is dropped: only its day counts.
  const save = open({
    selectedDate: new Date(2024, 2, 7),
    selectedEndDate: new Date(2024, 2, 14, 23, 59, 59),
  });
  expect(save()).toEqual({ begin: march(7), end: march(14) });
  expect(screen.getByTestId('calendarTitle').textContent).toBe('Mar 7 - Mar 14');
  // A tap on a complete range starts a new one, so the old end is gone.
  tap('4 March 2024');
  expect(save()).toEqual({ begin: march(4) });
  tap('5 March 2024');
  expect(save()).toEqual({ begin: march(4), end: march(5) });
});

it('reaches over the turn of the year', () => {
  const save = open({ selectedDate: new Date(2023, 11, 30) });
  // The calendar opens at the month of the chosen day, December 2023, so one step leads to
  // January.
  fireEvent.click(screen.getByTestId('nextMonthButton'));
  expect(screen.getByTestId('shownMonth').textContent).toBe('January 2024');
  tap('2 January 2024');
  expect(save()).toEqual({
    begin: { year: 2023, month: 12, day: 30 },
    end: { year: 2024, month: 1, day: 2 },
  });
});

it('refuses days after today where it is told to', () => {
  const save = open({ disableFutureDates: true });
  tap('21 March 2024');
  expect(save()).toEqual({});
  tap('20 March 2024');
  expect(save()).toEqual({ begin: march(20) });
});

it('never saves more days than the longest period has, and names that period', () => {
  const save = open({
    maxPeriodInDays: 7,
    showMaxPeriodMessage: true,
    selectedDate: new Date(2024, 2, 1),
    selectedEndDate: new Date(2024, 2, 8),
  });
  expect(screen.getByText('Longest period in days: 7')).toBeTruthy();
  // 1 to 8 March is eight days with both ends counted, one more than allowed, so nothing is marked
  // at first.
  expect(save()).toEqual({});
  tap('1 March 2024');
  tap('8 March 2024');
  // The tap on the 8th would make the same eight days and becomes a new beginning instead. 8 to 14
  // March is exactly seven and is kept.
  expect(save()).toEqual({ begin: march(8) });
  tap('14 March 2024');
  expect(save()).toEqual({ begin: march(8), end: march(14) });
});

it('draws a range as one band that is round at its ends', () => {
  open({ selectedDate: new Date(2024, 2, 7), selectedEndDate: new Date(2024, 2, 9) });
  // Collects the backgrounds of the three parts of each cell, in order. The first day has the band
  // only in its last part, the last day only in its first.
  const colors = [7, 8, 9].map((day) =>
    [...screen.getByTestId(`day-2024-3-${day}`).children].map(
      (part) => getComputedStyle(part).backgroundColor,
    ),
  );
  const none = 'rgba(0, 0, 0, 0.00)';
  const [blue, light] = ['rgba(0, 112, 180, 1.00)', 'rgba(129, 188, 223, 1.00)'];
  expect(colors).toEqual([
    [none, blue, light],
    [light, light, light],
    [light, blue, none],
  ]);
});

it('clears its days and can be cancelled', () => {
  const onCancel = vi.fn();
  const save = open({ showResetRangeButton: true, selectedDate: new Date(2024, 2, 7), onCancel });
  tap('Clear');
  // Save still calls `onSave` after clearing, with an empty range.
  expect(save()).toEqual({});
  tap('Cancel');
  expect(onCancel).toHaveBeenCalledTimes(1);
});
