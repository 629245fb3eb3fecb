import { notBuilt } from '../utils/notBuilt';

export const ScrollDown = notBuilt('ScrollDown');
