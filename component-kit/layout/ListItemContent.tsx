/*
 * Exports as `ListItemContent` what `notBuilt` returns for that name.
 */
import { notBuilt } from '../utils/notBuilt';

export const ListItemContent = notBuilt('ListItemContent');
