/*
 * Binds `AttachedThumbnail` to what `notBuilt` returns for that name.
 */
import { notBuilt } from '../utils/notBuilt';

export const AttachedThumbnail = notBuilt('AttachedThumbnail');
