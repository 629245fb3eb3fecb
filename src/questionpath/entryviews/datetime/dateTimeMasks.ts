import { type DateTimeEntry, DateTimeRegexUtility, Mask } from 'questionpath';
import { serverText } from '@/questionpath/serverText';

/** The format in which a question asks for a date or a time. */
export interface DateTimeFormat {
  /** The text that explains the format to the driver, in the company's own way. */
  maskText: string;
  /** The explanation for each field. */
  placeholders: readonly string[];
  format: string;
  /** The whole format when there is only one field. */
  dateFormat: string;
  timeFormat: string;
  hasTwoFields: boolean;
}

export const dateTimeSeparators = { dateSeparator: '-', timeSeparator: '.', dateTimeSeparator: ' ' } as const;

export enum dateTimePickerSelectionModes {
  date = 'DATE',
  time = 'TIME',
  dateAndTime = 'DATE_TIME',
}

/**
 * The format in which the app writes a date or a time. `text` is a mask, or the text that explains one; any other text
 * is taken for the format itself.
 */
export const getMaskFormat = (text: string): string =>
  DateTimeRegexUtility.getDateTimeMaskText(text)?.replace('YYYY', 'yyyy') ?? text;

/** Whether the format is one of those that instruction sets name. */
export const isKnownFormat = (format: string): boolean =>
  DateTimeRegexUtility.getDateTimeMaskText(format)?.toLowerCase() === format.toLowerCase();

/** Undefined when the question names no format for its answer. */
export function getDateTimeFormat({ mask }: DateTimeEntry): DateTimeFormat | undefined {
  const explanation = serverText(mask?.textId);
  const known = DateTimeRegexUtility.getDateTimeMaskText(mask?.regex, explanation);
  const maskText = explanation || known || mask?.text;
  if (!maskText) return undefined;
  const format = getMaskFormat(known ?? maskText);
  const [dateFormat = '', timeFormat] = format.split(dateTimeSeparators.dateTimeSeparator);
  const hasTwoFields = timeFormat !== undefined;
  const explanations = maskText.split(dateTimeSeparators.dateTimeSeparator);
  const placeholders = !hasTwoFields
    ? [maskText]
    : explanations.length === 2
      ? explanations
      : [dateFormat, timeFormat];
  return { maskText, placeholders, format, dateFormat, timeFormat: timeFormat ?? dateFormat, hasTwoFields };
}

/** Whether the driver picks a date, a time or both for an answer in the format. */
export function getDateTimePickerSelectionModeFromMask(format: string): dateTimePickerSelectionModes {
  if (!/HH|mm/.test(format)) return dateTimePickerSelectionModes.date;
  return /MM|DD|yyyy/.test(format)
    ? dateTimePickerSelectionModes.dateAndTime
    : dateTimePickerSelectionModes.time;
}

const separators: readonly (string | undefined)[] = Object.values(dateTimeSeparators);

/** Adds the separators while the driver types, and removes them with the digit before them. */
export function forceMaskOnInput(format: string, change: { currentValue: string; newValue: string }): void {
  const { currentValue, newValue } = change;
  const last = currentValue.at(-1);
  if (newValue.length < currentValue.length) {
    if (separators.includes(last)) change.newValue = newValue.slice(0, -1);
  } else if (isKnownFormat(format)) {
    const [firstField = ''] = getMaskFormat(format).split(dateTimeSeparators.dateTimeSeparator);
    const next = firstField[newValue.length];
    // The driver may type the separator, or the one of the company's explanation, although it was added already.
    const isAddedAlready = separators.includes(last) && /^\D$/.test(newValue.slice(currentValue.length));
    if (isAddedAlready) change.newValue = currentValue;
    else if (separators.includes(next)) change.newValue = `${newValue}${next}`;
  }
}

const patterns: Readonly<Record<string, string>> = {
  yyyy: '\\d{4}',
  MM: '(0[1-9]|1[0-2])',
  DD: '(0[1-9]|[12]\\d|3[01])',
  HH: '([01]\\d|2[0-3])',
  mm: '[0-5]\\d',
  '.': '\\.',
};

const toPattern = (format: string) =>
  format.replace(/yyyy|MM|DD|HH|mm|\./g, (part) => patterns[part] ?? part);

/** Turns a mask that only names a format into an expression that fits the answers in it. */
export function withMaskPattern(entry: DateTimeEntry, asked: DateTimeFormat): DateTimeEntry {
  const { mask, canBeEmpty } = entry;
  const isExpression = mask?.regex && !isKnownFormat(mask.regex);
  if (isExpression || !isKnownFormat(asked.format)) return entry;
  const { hasTwoFields, dateFormat, timeFormat } = asked;
  const date = toPattern(dateFormat);
  const time = toPattern(timeFormat);
  const regex = hasTwoFields ? `${date} ${canBeEmpty ? `(${time})?` : time}` : date;
  const copy: DateTimeEntry = Object.create(Object.getPrototypeOf(entry));
  return Object.assign(copy, entry, { mask: new Mask(mask?.textId ?? 0, regex) });
}
