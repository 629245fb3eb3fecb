import { takeTextLocale } from './dateLocale';
import { type DateInput, getMoment } from './getMoment';
import { provideLocale } from './moment';

/**
 * Formats the date in the given time zone and in the driver's language. Empty without a date. `yyyy` stands for `YYYY`,
 * and a single `d` for the day of the month.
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
