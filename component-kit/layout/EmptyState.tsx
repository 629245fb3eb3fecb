import { notBuilt } from '../utils/notBuilt';

export const EmptyState = notBuilt('EmptyState');
