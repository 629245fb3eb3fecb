import type { DateTimeTexts } from './DateTimeTexts';

/** Recorded answers have a comma behind the date, automatic ones have none. */
export function splitDateTime(text: string): DateTimeTexts {
  const [date = '', time = ''] = text.trim().split(/,? +/);
  return { date, time };
}
