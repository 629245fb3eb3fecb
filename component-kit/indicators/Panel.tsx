import type { PanelProps } from '../types/PanelProps';
import { notBuilt } from '../utils/notBuilt';

export const Panel = notBuilt<PanelProps>('Panel');
