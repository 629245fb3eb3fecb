import { notBuilt } from '../utils/notBuilt';

export const TouchablePanel = notBuilt('TouchablePanel');
