/*
 * Exports as `ListItemButtonGroup` what `notBuilt` returns for that name.
 */
import { notBuilt } from '../utils/notBuilt';

export const ListItemButtonGroup = notBuilt('ListItemButtonGroup');
