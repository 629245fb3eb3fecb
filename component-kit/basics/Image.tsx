import type { ImageProps } from '../types/ImageProps';
import { notBuilt } from '../utils/notBuilt';

export const Image = notBuilt<ImageProps>('Image');
