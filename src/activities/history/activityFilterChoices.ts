import type { Translate } from 'component-kit/i18n/TranslateContext';
import { formatDateTime } from 'component-kit/utils/formatDateTime';
import type { CustomRange } from './ActivityTrip';

/** The periods of the history, by their index in the list of choices. */
export const activityFilterChoices = {
  LAST_15_HOURS: 0,
  TODAY: 1,
  YESTERDAY: 2,
  LAST_7_DAYS: 3,
  CUSTOM_RANGE: 4,
} as const;

const { LAST_15_HOURS, TODAY, YESTERDAY, LAST_7_DAYS, CUSTOM_RANGE } = activityFilterChoices;

/** All choices, each at its filter index. */
export function getFilterChoices(t: Translate, customRange: CustomRange | null): { title: string }[] {
  const titles: Record<(typeof activityFilterChoices)[keyof typeof activityFilterChoices], string> = {
    [LAST_15_HOURS]: t('activity2point0.filter.last15HoursFilter', 'Last 15 hours'),
    [TODAY]: t('activity2point0.history.Today', 'Today'),
    [YESTERDAY]: t('activity2point0.filter.yesterdayFilter', 'Yesterday'),
    [LAST_7_DAYS]: t('activity2point0.filter.last7DaysFilter', 'Last 7 days'),
    [CUSTOM_RANGE]: customRange
      ? daysOf(customRange)
      : t('activity2point0.filter.customFilter', 'Own period'),
  };
  return Object.values(titles).map((title) => ({ title }));
}

/** The text that the driver sees for a period. */
export function getFilterRangeDisplayName(
  t: Translate,
  filterIndex: number,
  customRange: CustomRange | null,
): string {
  return getFilterChoices(t, customRange)[filterIndex]?.title ?? '';
}

/** The period of a choice as of now. That of the custom choice is in the state. */
export function getFilterDateRange(filterIndex: number): { startTime: Date; endTime: Date } {
  const now = new Date();
  switch (filterIndex) {
    case TODAY:
      return { startTime: midnight(0), endTime: now };
    case YESTERDAY:
      return { startTime: midnight(-1), endTime: new Date(midnight(0).getTime() - 1) };
    case LAST_7_DAYS:
      return { startTime: midnight(-7), endTime: now };
    default:
      return { startTime: new Date(now.getTime() - 15 * 3_600_000), endTime: now };
  }
}

function midnight(days: number): Date {
  const date = new Date();
  date.setDate(date.getDate() + days);
  date.setHours(0, 0, 0, 0);
  return date;
}

/** The chosen days, in the calendar of the device. */
function daysOf({ startTime, endTime }: CustomRange): string {
  const [first, last] = [startTime, endTime].map((date) => formatDateTime(new Date(date), 'DD MMM'));
  return first === last ? `${first}` : `${first} - ${last}`;
}
