import type { DividerProps } from '../types/DividerProps';
import { notBuilt } from '../utils/notBuilt';

export const Divider = notBuilt<DividerProps>('Divider');
