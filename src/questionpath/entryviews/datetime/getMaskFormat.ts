import { DateTimeRegexUtility } from 'questionpath';

/**
 * The format in which the app writes a date or a time, for a mask or for the text that explains it. A text that is
 * neither is taken for a format itself.
 */
export const getMaskFormat = (text: string): string =>
  DateTimeRegexUtility.getDateTimeMaskText(text)?.replace('YYYY', 'yyyy') ?? text;
