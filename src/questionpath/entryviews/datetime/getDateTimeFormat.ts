import { type DateTimeEntry, DateTimeRegexUtility } from 'questionpath';
import { serverText } from '../../serverText';
import type { DateTimeFormat } from './DateTimeFormat';
import { dateTimeSeparators } from './dateTimeSeparators';
import { getMaskFormat } from './getMaskFormat';

/** Nothing for a question that says of no format how its answer is to look. */
export function getDateTimeFormat({ mask }: DateTimeEntry): DateTimeFormat | undefined {
  const named = DateTimeRegexUtility.getDateTimeMaskText(mask?.regex);
  const maskText = serverText(mask?.textId) || named || mask?.text;
  if (!maskText) return undefined;
  // Translated instruction sets explain the format in words of their own, such as "TT-MM-JJJJ".
  const isWritable = /^([DMyYHm]|[^\p{L}])+$/u.test(maskText);
  const format = getMaskFormat(isWritable || !named ? maskText : named);
  const [dateFormat = '', timeFormat] = format.split(dateTimeSeparators.dateTimeSeparator);
  const hasTwoFields = timeFormat !== undefined;
  const placeholders = hasTwoFields ? maskText.split(dateTimeSeparators.dateTimeSeparator) : [maskText];
  return { maskText, placeholders, format, dateFormat, timeFormat: timeFormat ?? dateFormat, hasTwoFields };
}
