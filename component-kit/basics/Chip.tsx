import type { ChipProps } from '../types/ChipProps';
import { notBuilt } from '../utils/notBuilt';

export const Chip = notBuilt<ChipProps>('Chip');
