import { notBuilt } from '../utils/notBuilt';

export const Alert = notBuilt('Alert');
