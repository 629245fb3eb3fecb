import { notBuilt } from '../utils/notBuilt';

export const TextField = notBuilt('TextField');
