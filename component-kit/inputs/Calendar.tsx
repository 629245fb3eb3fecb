/*
 * Exports what `notBuilt` returns for this name, typed with `CalendarProps`.
 */
import type { CalendarProps } from '../types/CalendarProps';
import { notBuilt } from '../utils/notBuilt';

export const Calendar = notBuilt<CalendarProps>('Calendar');
