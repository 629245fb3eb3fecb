/*
 * Gives validation an expression to test against when the question merely names a known format.
 * Date and time are translated separately and joined by a space, just as judgeDateTime joins the
 * field texts. The entry passed in stays unchanged.
 */
import { type DateTimeEntry, Mask } from 'questionpath';
import type { DateTimeFormat } from './DateTimeFormat';
import { isKnownFormat } from './isKnownFormat';

/**
 * Case matters in the keys: MM is the month and mm the minutes. The dot is escaped so that it
 * matches only itself.
 */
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

/** A mask that only names a format becomes an expression that fits the answers in it. */
export function withMaskPattern(entry: DateTimeEntry, asked: DateTimeFormat): DateTimeEntry {
  const { mask, canBeEmpty } = entry;
  const isExpression = mask?.regex && !isKnownFormat(mask.regex);
  // A real expression from the question takes precedence, and an unknown format cannot be
  // translated.
  if (isExpression || !isKnownFormat(asked.format)) return entry;
  const { hasTwoFields, dateFormat, timeFormat } = asked;
  const date = toPattern(dateFormat);
  const time = toPattern(timeFormat);
  const regex = hasTwoFields ? `${date} ${canBeEmpty ? `(${time})?` : time}` : date;
  // Keeps the prototype, so that the copy still has the entry's methods, which Object.assign would
  // not bring along.
  const copy: DateTimeEntry = Object.create(Object.getPrototypeOf(entry));
  return Object.assign(copy, entry, { mask: new Mask(mask?.textId ?? 0, regex) });
}
