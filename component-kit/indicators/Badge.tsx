import type { BadgeProps } from '../types/BadgeProps';
import { notBuilt } from '../utils/notBuilt';

export const Badge = notBuilt<BadgeProps>('Badge');
