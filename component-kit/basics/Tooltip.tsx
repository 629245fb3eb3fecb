import { notBuilt } from '../utils/notBuilt';

export const Tooltip = notBuilt('Tooltip');
