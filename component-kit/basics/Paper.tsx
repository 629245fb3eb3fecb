import type { PaperProps } from '../types/PaperProps';
import { notBuilt } from '../utils/notBuilt';

export const Paper = notBuilt<PaperProps>('Paper');
