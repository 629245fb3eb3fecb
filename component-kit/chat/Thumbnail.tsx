import type { ThumbnailProps } from '../types/ThumbnailProps';
import { notBuilt } from '../utils/notBuilt';

export const Thumbnail = notBuilt<ThumbnailProps>('Thumbnail');
