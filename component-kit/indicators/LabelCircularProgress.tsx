import type { LabelCircularProgressProps } from '../types/LabelCircularProgressProps';
import { notBuilt } from '../utils/notBuilt';

export const LabelCircularProgress = notBuilt<LabelCircularProgressProps>('LabelCircularProgress');
