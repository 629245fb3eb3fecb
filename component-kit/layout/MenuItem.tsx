import type { MenuItemProps } from '../types/MenuItemProps';
import { notBuilt } from '../utils/notBuilt';

export const MenuItem = notBuilt<MenuItemProps>('MenuItem');
