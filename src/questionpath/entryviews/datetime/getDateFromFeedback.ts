/*
 * Turns an answer's text into a date in device time, provided the format is a known one. A mask is
 * first rewritten to the app's own format, which the parser then reads part by part.
 */
import { LogFeatures } from '../../../core/logging/LogFeatures';
import { logger } from '../../../core/logging/logger';
import { getMaskFormat } from './getMaskFormat';
import { isKnownFormat } from './isKnownFormat';
import { parseDateTime } from './parseDateTime';

/** The date that an answer in one of the known formats names. */
export function getDateFromFeedback(text: string, format: string): Date | undefined {
  // An unknown format ends here without a warning, unlike a text that fails to parse in a known
  // one.
  if (!isKnownFormat(format)) return undefined;
  const date = parseDateTime(text, getMaskFormat(format));
  if (!date) {
    const message =
      'dateTimeEntryHelper | getDateFromFeedback() | invalid date parsed from feedback | format:';
    logger.warn(LogFeatures.QUESTIONPATH, message, format);
  }
  return date;
}
