import type { IconProps } from '../types/IconProps';
import { notBuilt } from '../utils/notBuilt';

export const Icon = notBuilt<IconProps>('Icon');
