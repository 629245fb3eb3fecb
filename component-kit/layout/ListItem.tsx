/*
 * Exports as `ListItem` what `notBuilt` returns for that name.
 */
import { notBuilt } from '../utils/notBuilt';

export const ListItem = notBuilt('ListItem');
