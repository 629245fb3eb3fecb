import type { AppBarProps } from '../types/AppBarProps';
import { notBuilt } from '../utils/notBuilt';

export const AppBar = notBuilt<AppBarProps>('AppBar');
