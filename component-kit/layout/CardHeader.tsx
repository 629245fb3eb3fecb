import { notBuilt } from '../utils/notBuilt';

export const CardHeader = notBuilt('CardHeader');
