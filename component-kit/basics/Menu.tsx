import type { MenuProps } from '../types/MenuProps';
import { notBuilt } from '../utils/notBuilt';

export const Menu = notBuilt<MenuProps>('Menu');
