import { type DateTimeEntry, EmptyData, type EntryData, StringData } from 'questionpath';
import { EntryValidationError } from '../typed/TypedEntry';
import { validateText } from '../typed/validateText';
import { type DateTimeFormat, isKnownFormat, withMaskPattern } from './dateTimeMasks';

/** The texts of the two fields. A question for a date or a time alone has only the first. */
export interface DateTimeTexts {
  date: string;
  time: string;
}

/** Recorded answers have a comma after the date, automatic ones have none. */
export function splitDateTime(text: string): DateTimeTexts {
  const [date = '', time = ''] = text.trim().split(/,? +/);
  return { date, time };
}

export const joinDateTime = ({ date, time }: DateTimeTexts): string => (time ? `${date}, ${time}` : date);

/** The instant that the text names, in device time. Undefined for a day or a time that does not exist. */
export function parseDateTime(text: string, format: string): Date | undefined {
  const values = text.split(/[-., ]+/);
  const parts = new Map(
    (format.match(/yyyy|MM|DD|HH|mm/g) ?? []).map((part, index) => {
      const value = values[index] ?? '';
      return [part, /^\d+$/.test(value) ? Number(value) : Number.NaN];
    }),
  );
  const now = new Date();
  const {
    yyyy = now.getFullYear(),
    MM = now.getMonth() + 1,
    DD = now.getDate(),
    HH = 0,
    mm = 0,
  }: Record<string, number> = Object.fromEntries(parts);
  const date = new Date(yyyy, MM - 1, DD, HH, mm);
  const isSame = date.getMonth() === MM - 1 && date.getDate() === DD && HH < 24 && mm < 60;
  return isSame ? date : undefined;
}

/** The answer that the two texts stand for. Without one, `isInvalid` says whether the driver is told why. */
export function judgeDateTime(
  entry: DateTimeEntry,
  asked: DateTimeFormat | undefined,
  { date, time }: DateTimeTexts,
): { answer?: EntryData; isInvalid: boolean } {
  if (!date && !time)
    return { answer: entry.canBeEmpty ? new EmptyData(false) : undefined, isInvalid: false };
  const hasTwoFields = asked?.hasTwoFields ?? false;
  const judged = asked ? withMaskPattern(entry, asked) : entry;
  const isInFormat =
    validateText(judged, hasTwoFields ? `${date} ${time}` : date) === EntryValidationError.None &&
    (!hasTwoFields || time !== '' || entry.canBeEmpty);
  const isReal =
    !asked || !isKnownFormat(asked.format) || parseDateTime(date, asked.dateFormat) !== undefined;
  if (!isInFormat || !isReal) return { isInvalid: true };
  return {
    answer: new StringData(hasTwoFields ? joinDateTime({ date, time }) : date, false),
    isInvalid: false,
  };
}
