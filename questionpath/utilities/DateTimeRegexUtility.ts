import { dateTimeMasks } from '../enumerations/instructionSetFormat';

/**
 * The 25th of November at 13:45 in every format: a day above 12 shows which of the two numbers is the month.
 * The longer formats come first, for an expression that does not look at the end of the text.
 */
const samples: [format: string, sample: string][] = [
  [dateTimeMasks.DateTime, '25-11-2025 13.45'],
  [dateTimeMasks.DateTimeReversed, '2025-11-25 13.45'],
  [dateTimeMasks.DateTimeUs, '11-25-2025 13.45'],
  [dateTimeMasks.DateTimeShort, '25-11 13.45'],
  [dateTimeMasks.Date, '25-11-2025'],
  [dateTimeMasks.DateReversed, '2025-11-25'],
  [dateTimeMasks.DateUs, '11-25-2025'],
  [dateTimeMasks.HoursMinutes, '13.45'],
];

/** The formats in which a question can ask for a date or a time. */
export class DateTimeRegexUtility {
  static readonly Date = dateTimeMasks.Date;
  static readonly DateReversed = dateTimeMasks.DateReversed;
  static readonly DateTime = dateTimeMasks.DateTime;
  static readonly DateTimeReversed = dateTimeMasks.DateTimeReversed;
  static readonly DateTimeShort = dateTimeMasks.DateTimeShort;
  static readonly DateTimeUs = dateTimeMasks.DateTimeUs;
  static readonly DateUs = dateTimeMasks.DateUs;
  static readonly HoursMinutes = dateTimeMasks.HoursMinutes;

  /**
   * The format that a mask asks for: a mask names it, or is an expression for answers in it. When an expression fits
   * several formats, the text that explains it to the driver says which of them is meant.
   */
  static getDateTimeMaskText(regex: string | undefined, explanation = ''): string | undefined {
    if (!regex) return undefined;
    const fitting = samples
      .filter(
        ([format, sample]) => format.toLowerCase() === regex.toLowerCase() || matchesWhole(regex, sample),
      )
      .map(([format]) => format);
    return fitting.find((format) => partsOf(format) === partsOf(explanation)) ?? fitting[0];
  }
}

/** Companies write "DD/MM/YYYY" for "DD-MM-YYYY". */
const partsOf = (format: string) =>
  format
    .toUpperCase()
    .split(/[^A-Z]+/)
    .join();

/** Whether the whole text fits the expression. An invalid expression fits nothing. */
export function matchesWhole(regex: string, text: string): boolean {
  try {
    return new RegExp(`^(?:${regex})$`).test(text);
  } catch {
    return false;
  }
}
