import { type CalendarDay, toCalendarDay } from './CalendarDay';

export interface MonthGridCell extends CalendarDay {
  /** False for days of the neighbouring months in the first and last week. */
  inMonth: boolean;
}

const weeksShown = 6;

/** The six weeks that contain a month (1 to 12). They begin on Monday (1) or on the given day (Sunday is 0). */
export function monthGrid(year: number, month: number, firstDayOfWeek = 1): MonthGridCell[][] {
  const leadingDays = (new Date(year, month - 1, 1).getDay() - firstDayOfWeek + 7) % 7;
  return Array.from({ length: weeksShown }, (_, week) =>
    Array.from({ length: 7 }, (_, weekday) => {
      const day = toCalendarDay(new Date(year, month - 1, 1 - leadingDays + week * 7 + weekday));
      return { ...day, inMonth: day.month === month };
    }),
  );
}

/** The month that is `months` later, or earlier for a negative number. */
export function moveMonth(year: number, month: number, months: number): { year: number; month: number } {
  const { year: movedYear, month: movedMonth } = toCalendarDay(new Date(year, month - 1 + months, 1));
  return { year: movedYear, month: movedMonth };
}
