import { type CalendarDay, compareDays, daysBetween } from './CalendarDay';

/** The days chosen so far: nothing, one day, or a range that includes both its ends. */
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

/** The range after a tap on a day: the tap ends a range that it can end, else it begins a new one. */
export function chooseDay({ begin, end }: DayRange, day: CalendarDay, maxPeriodInDays?: number): DayRange {
  return begin && !end && fitsPeriod(begin, day, maxPeriodInDays) ? { begin, end: day } : { begin: day };
}
