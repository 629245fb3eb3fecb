/*
 * Exports as `ListItemAction` what `notBuilt` returns for that name.
 */
import { notBuilt } from '../utils/notBuilt';

export const ListItemAction = notBuilt('ListItemAction');
