/*
 * Exports as `ListItemInput` what `notBuilt` returns for that name.
 */
import { notBuilt } from '../utils/notBuilt';

export const ListItemInput = notBuilt('ListItemInput');
