/*
 * Exports what `notBuilt` makes from the name, with no logic of its own.
 */
import { notBuilt } from '../utils/notBuilt';

export const DateRangePicker = notBuilt('DateRangePicker');
