/*
 * Exports as `Rating` what `notBuilt` returns for that name.
 */
import { notBuilt } from '../utils/notBuilt';

export const Rating = notBuilt('Rating');
