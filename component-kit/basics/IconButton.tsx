import type { IconButtonProps } from '../types/IconButtonProps';
import { notBuilt } from '../utils/notBuilt';

export const IconButton = notBuilt<IconButtonProps>('IconButton');
