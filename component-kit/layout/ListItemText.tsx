/*
 * Exports as `ListItemText` what `notBuilt` returns for that name.
 */
import { notBuilt } from '../utils/notBuilt';

export const ListItemText = notBuilt('ListItemText');
