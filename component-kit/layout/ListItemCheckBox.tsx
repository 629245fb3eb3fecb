/*
 * Exports as `ListItemCheckBox` what `notBuilt` returns for that name.
 */
import { notBuilt } from '../utils/notBuilt';

export const ListItemCheckBox = notBuilt('ListItemCheckBox');
