import { notBuilt } from '../utils/notBuilt';

export const Tabs = notBuilt('Tabs');
