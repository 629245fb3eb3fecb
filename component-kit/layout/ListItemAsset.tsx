/*
 * Exports as `ListItemAsset` what `notBuilt` returns for that name.
 */
import { notBuilt } from '../utils/notBuilt';

export const ListItemAsset = notBuilt('ListItemAsset');
