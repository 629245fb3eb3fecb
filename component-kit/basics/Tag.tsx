import { notBuilt } from '../utils/notBuilt';

export const Tag = notBuilt('Tag');
