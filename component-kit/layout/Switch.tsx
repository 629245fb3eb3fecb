/*
 * Exports as `Switch` what `notBuilt` returns for that name.
 */
import { notBuilt } from '../utils/notBuilt';

export const Switch = notBuilt('Switch');
