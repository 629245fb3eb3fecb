import { takeTextLocale } from './dateLocale';
import { type DateInput, getMoment } from './getMoment';
import { provideLocale } from './moment';

/**
 * Writes the instant after the pattern, in the time zone and in the driver's language. Without a date there is no text.
 * `yyyy` is another name of `YYYY`, and a single `d` is the day of the month.
 */
export function formatDateTime(
  date: DateInput | null | undefined,
  format: string,
  timeZone?: string,
): string {
  const locale = takeTextLocale();
  if (date === undefined || date === null) return '';
  const instant = getMoment(date, timeZone);
  return instant.isValid() ? instant.locale(provideLocale(locale)).format(toMomentFormat(format)) : '';
}

function toMomentFormat(format: string): string {
  return format.replace(/\[[^\]]*\]|yyyy|d+/g, (token) => {
    if (token === 'yyyy') return 'YYYY';
    return token === 'd' ? 'D' : token;
  });
}
