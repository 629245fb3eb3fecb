import { notBuilt } from '../utils/notBuilt';

export const BottomNavigationAction = notBuilt('BottomNavigationAction');
