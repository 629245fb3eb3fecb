import { DateTimeRegexUtility } from 'questionpath';

/** Whether the question asks in one of the formats that instruction sets name. */
export const isKnownFormat = (format: string): boolean =>
  DateTimeRegexUtility.getDateTimeMaskText(format)?.toLowerCase() === format.toLowerCase();
