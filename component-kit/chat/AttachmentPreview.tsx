/*
 * Binds `AttachmentPreview` to what `notBuilt` returns for that name.
 */
import { notBuilt } from '../utils/notBuilt';

export const AttachmentPreview = notBuilt('AttachmentPreview');
