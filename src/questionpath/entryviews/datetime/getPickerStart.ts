import { formatDateTime } from 'component-kit/utils/formatDateTime';
import type { DateTimeFormat } from './DateTimeFormat';
import type { DateTimeTexts } from './DateTimeTexts';
import { getDateFromFeedback } from './getDateFromFeedback';
import { splitDateTime } from './splitDateTime';

/**
 * What the picker shows first: the first of the texts that names a date, else the present time on the driver's clock.
 * A picker works in device time, so the date reads there as the text does.
 */
export function getPickerStart(
  { format, hasTwoFields }: DateTimeFormat,
  texts: readonly DateTimeTexts[],
  timezone: string | undefined,
): Date {
  const now = splitDateTime(formatDateTime(new Date(), format, timezone));
  for (const { date, time } of [...texts, now]) {
    if (!date && !time) continue;
    const text = hasTwoFields ? `${date || now.date} ${time || now.time}` : date;
    const start = getDateFromFeedback(text, format);
    if (start) return start;
  }
  return new Date();
}
