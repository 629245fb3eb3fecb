import type { Translate } from '../i18n/TranslateContext';
import type { DateInput } from './getMoment';

/** The periods of the date range picker in the order of its list. The custom one stays last. */
export const DateRanges = {
  last24Hrs: 0,
  last7days: 1,
  last30days: 2,
  custom: 3,
} as const;

export type DateRangeType = (typeof DateRanges)[keyof typeof DateRanges];

export interface DateRange {
  type: DateRangeType;
  startTime: Date;
  /** For a custom range, midnight at the start of its last day. A search has to include that day. */
  endTime: Date;
}

const millisecondsInDay = 86_400_000;

const fixedRangeDays: Partial<Record<DateRangeType, number>> = {
  [DateRanges.last24Hrs]: 1,
  [DateRanges.last7days]: 7,
  [DateRanges.last30days]: 30,
};

/** The period as of now. A custom one without days is today. */
export function getDateRange(type: DateRangeType, begin?: DateInput, end?: DateInput): DateRange {
  const days = fixedRangeDays[type];
  if (days !== undefined) {
    const now = Date.now();
    return { type, startTime: new Date(now - days * millisecondsInDay), endTime: new Date(now) };
  }
  const startTime = new Date(begin ?? end ?? new Date().setHours(0, 0, 0, 0));
  return { type, startTime, endTime: new Date(end ?? startTime) };
}

export function getDateRangeTypeString(t: Translate, type: DateRangeType): string {
  switch (type) {
    case DateRanges.last24Hrs:
      return t('component_lib.datePicker.last_24_hours', 'Last 24 hours');
    case DateRanges.last7days:
      return t('component_lib.datePicker.last_7_days', 'Last 7 days');
    case DateRanges.last30days:
      return t('component_lib.datePicker.last_30_days', 'Last 30 days');
    default:
      return t('component_lib.datePicker.custom', 'Custom');
  }
}
