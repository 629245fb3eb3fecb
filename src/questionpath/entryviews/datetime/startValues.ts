import { formatDateTime } from 'component-kit/utils/formatDateTime';
import type { DateTimeEntry } from 'questionpath';
import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import { type BufferMaps, getBufferValue } from '@/questionpath/overview/bufferTexts';
import { type DateTimeFormat, getMaskFormat, isKnownFormat } from './dateTimeMasks';
import { type DateTimeTexts, parseDateTime, splitDateTime } from './dateTimeTexts';

/** The date that an answer in one of the known formats names. */
export function getDateFromFeedback(text: string | undefined, format: string): Date | undefined {
  if (text === undefined) {
    logger.error(
      LogFeatures.QUESTIONPATH,
      'dateTimeEntryHelper | getDateFromFeedback() | dateString: ',
      text,
    );
    return undefined;
  }
  if (!isKnownFormat(format)) return undefined;
  const date = parseDateTime(text, getMaskFormat(format));
  if (!date) {
    const message =
      'dateTimeEntryHelper | getDateFromFeedback() | invalid date parsed from feedback | format:';
    logger.warn(LogFeatures.QUESTIONPATH, message, format);
  }
  return date;
}

/** The date that the entry's buffer proposes. */
export function getDateTimeFromStorage(
  { displayFromStorage }: DateTimeEntry,
  buffers: BufferMaps,
): string | undefined {
  const value = displayFromStorage && getBufferValue(displayFromStorage, buffers);
  return value === undefined ? undefined : String(value);
}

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

interface StartSources {
  /** The earlier answer, if there is one. */
  recorded: string | undefined;
  asked: DateTimeFormat | undefined;
  buffers: BufferMaps;
  activityTime: Date | undefined;
  timezone: string | undefined;
}

/** The texts in the fields at first: the earlier answer, else the one that the question proposes. */
export function getStartTexts(
  entry: DateTimeEntry,
  { recorded, asked, buffers, activityTime, timezone }: StartSources,
): DateTimeTexts {
  const write = (date: Date | undefined) =>
    asked && date ? formatDateTime(date, asked.format, timezone) : '';
  const propose = () => {
    if (entry.proposeCurrentTime) return write(new Date());
    if (entry.proposeTimeInActivity) return write(activityTime);
    return getDateTimeFromStorage(entry, buffers) ?? '';
  };
  const text = recorded ?? propose();
  return asked ? splitDateTime(text) : { date: text, time: '' };
}
