/*
 * Exports what `notBuilt` returns for the name of this timer.
 */
import { notBuilt } from '../utils/notBuilt';

export const Timer = notBuilt('Timer');
