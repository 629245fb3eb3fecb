import { formatDateTime } from 'component-kit/utils/formatDateTime';
import { findEnvironment } from '@/core/environments/environments';
import { dataFormat, type Translate } from './ecoTexts';

export const EcoDateRanges = { last24Hrs: 0, last7days: 1, last30days: 2, customDate: 3 } as const;

export const timeInMilliSeconds = {
  singleDay: 86_400_000,
  sevenDays: 604_800_000,
  thiryDays: 2_592_000_000,
} as const;

export const DateRanges = {
  last24Hours: 'Last 24 hours',
  last7Days: 'Last 7 days',
  last30Days: 'Last 30 days',
  inValid: 'Invalid date range selected',
} as const;

export interface Range<Time> {
  startTime: Time;
  endTime: Time;
}

type RangeKind = keyof typeof EcoDateRanges;

const lengths = {
  last24Hrs: timeInMilliSeconds.singleDay,
  last7days: timeInMilliSeconds.sevenDays,
  last30days: timeInMilliSeconds.thiryDays,
};

/** Milliseconds since 1970. `start` and `end` are used only for a custom range. */
export function getDateTimeRange(
  kind: RangeKind,
  environment?: string,
  start?: number,
  end?: number,
): Range<number> {
  const { mockDate } = findEnvironment(environment);
  const now = mockDate ? Date.parse(mockDate.endDate) : Date.now();
  if (kind === 'customDate') return { startTime: start ?? now, endTime: end ?? now };
  return { startTime: now - lengths[kind], endTime: now };
}

export function getEcoFilterDateRange(
  index: number,
  environment?: string,
  start?: number,
  end?: number,
): Range<number> {
  const kind = (Object.keys(EcoDateRanges) as RangeKind[]).find((name) => EcoDateRanges[name] === index);
  if (!kind) throw new Error(`Unexpected filteredIndex: ${index}`);
  return getDateTimeRange(kind, environment, start, end);
}

/** The first and the last day, in the backend's format. */
export function getFilterRange(index: number, environment?: string): Range<string> {
  const { startTime, endTime } = getEcoFilterDateRange(index, environment);
  return {
    startTime: formatDateTime(startTime, dataFormat.yearMonthDate),
    endTime: formatDateTime(endTime, dataFormat.yearMonthDate),
  };
}

export function getEcoDateRangeTypeString(t: Translate, index: number, customText = ''): string {
  switch (index) {
    case EcoDateRanges.last24Hrs:
      return t('ecoReporting.filter.last24Hours', DateRanges.last24Hours);
    case EcoDateRanges.last7days:
      return t('activity2point0.filter.last7DaysFilter', DateRanges.last7Days);
    case EcoDateRanges.last30days:
      return t('activity2point0.filter.last30DaysFilter', DateRanges.last30Days);
    case EcoDateRanges.customDate:
      return customText;
    default:
      return t('ecoReporting.filter.default', DateRanges.inValid);
  }
}
