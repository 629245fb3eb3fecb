/*
 * Exports as `ListItemAdvanced` what `notBuilt` returns for that name.
 */
import { notBuilt } from '../utils/notBuilt';

export const ListItemAdvanced = notBuilt('ListItemAdvanced');
