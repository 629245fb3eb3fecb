/*
 * Exports as `Radio` what `notBuilt` returns for that name.
 */
import { notBuilt } from '../utils/notBuilt';

export const Radio = notBuilt('Radio');
