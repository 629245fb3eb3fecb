import { notBuilt } from '../utils/notBuilt';

export const AppStateListener = notBuilt('AppStateListener');
