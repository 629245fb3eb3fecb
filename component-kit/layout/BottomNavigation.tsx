import { notBuilt } from '../utils/notBuilt';

export const BottomNavigation = notBuilt('BottomNavigation');
