import { type CalendarDay, compareDays, daysBetween } from './CalendarDay';

/** The chosen days: none, one day, or a range including both ends. */
export interface DayRange {
  begin?: CalendarDay;
  end?: CalendarDay;
}

export type PlaceInRange = 'outside' | 'only' | 'first' | 'inside' | 'last';

export function placeInRange(day: CalendarDay, { begin, end = begin }: DayRange): PlaceInRange {
  if (!begin || !end || compareDays(day, begin) < 0 || compareDays(day, end) > 0) return 'outside';
  const isFirst = compareDays(day, begin) === 0;
  const isLast = compareDays(day, end) === 0;
  if (isFirst && isLast) return 'only';
  if (isFirst) return 'first';
  return isLast ? 'last' : 'inside';
}

export function fitsPeriod(begin: CalendarDay, end: CalendarDay, maxPeriodInDays = Number.POSITIVE_INFINITY) {
  return compareDays(begin, end) <= 0 && daysBetween(begin, end) < maxPeriodInDays;
}

/** The range after a tap on a day. The tap ends the current range if possible, and else begins a new one. */
export function chooseDay({ begin, end }: DayRange, day: CalendarDay, maxPeriodInDays?: number): DayRange {
  return begin && !end && fitsPeriod(begin, day, maxPeriodInDays) ? { begin, end: day } : { begin: day };
}
