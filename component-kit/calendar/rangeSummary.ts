import type { Translate } from '../i18n/TranslateContext';
import { dateHelper } from '../utils/dateHelper';

/** The days of a period in short: "Mar 7 - Mar 14", or "Mar 7" when both instants are equal. */
export function rangeSummary(t: Translate, start?: Date, end?: Date): string | undefined {
  if (!start) return undefined;
  const first = dayName(t, start);
  return end && end.getTime() !== start.getTime() ? `${first} - ${dayName(t, end)}` : first;
}

function dayName(t: Translate, date: Date): string {
  return `${dateHelper.getShortMonthName(t, date.getMonth())} ${date.getDate()}`;
}
