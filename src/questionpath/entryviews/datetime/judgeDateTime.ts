/*
 * Decides whether the two field texts make an answer, an empty answer or an error. The texts first
 * have to fit the entry's mask, and in a known format the date must also exist, before they are
 * joined into one string.
 */
import { type DateTimeEntry, EmptyData, type EntryData, StringData } from 'questionpath';
import { EntryValidationError } from '../EntryValidationError';
import { validateText } from '../validateText';
import type { DateTimeFormat } from './DateTimeFormat';
import type { DateTimeTexts } from './DateTimeTexts';
import { isKnownFormat } from './isKnownFormat';
import { parseDateTime } from './parseDateTime';
import { withMaskPattern } from './withMaskPattern';

/** What the fields answer. Without an answer, whether the driver has to be told why. */
export function judgeDateTime(
  entry: DateTimeEntry,
  asked: DateTimeFormat | undefined,
  { date, time }: DateTimeTexts,
): { answer?: EntryData; isInvalid: boolean } {
  // Untouched fields are no error: they give an empty answer if the entry allows it, otherwise no
  // answer and no complaint.
  if (!date && !time)
    return { answer: entry.canBeEmpty ? new EmptyData(false) : undefined, isInvalid: false };
  const hasTwoFields = asked?.hasTwoFields ?? false;
  const judged = asked ? withMaskPattern(entry, asked) : entry;
  // The time may be left out only if the entry can be empty. The text then ends in a space, which
  // the pattern from withMaskPattern accepts.
  const isInFormat =
    validateText(judged, hasTwoFields ? `${date} ${time}` : date) === EntryValidationError.None &&
    (!hasTwoFields || time !== '' || entry.canBeEmpty);
  // A pattern cannot tell how long a month is: 31-02-2024 fits the digits but is turned down here.
  const isReal =
    !asked || !isKnownFormat(asked.format) || parseDateTime(date, asked.dateFormat) !== undefined;
  if (!isInFormat || !isReal) return { isInvalid: true };
  return {
    answer: new StringData(hasTwoFields && time ? `${date}, ${time}` : date, false),
    isInvalid: false,
  };
}
