/*
 * Exports as `ListItemChevron` what `notBuilt` returns for that name.
 */
import { notBuilt } from '../utils/notBuilt';

export const ListItemChevron = notBuilt('ListItemChevron');
