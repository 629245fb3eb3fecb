import { notBuilt } from '../utils/notBuilt';

export const Avatar = notBuilt('Avatar');
