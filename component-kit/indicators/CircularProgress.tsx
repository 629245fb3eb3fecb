import type { CircularProgressProps } from '../types/CircularProgressProps';
import { notBuilt } from '../utils/notBuilt';

export const CircularProgress = notBuilt<CircularProgressProps>('CircularProgress');
