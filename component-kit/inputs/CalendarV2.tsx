/*
 * Exports what `notBuilt` returns for the name of this calendar.
 */
import { notBuilt } from '../utils/notBuilt';

export const CalendarV2 = notBuilt('CalendarV2');
