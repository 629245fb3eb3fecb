import { notBuilt } from '../utils/notBuilt';

export const PageHeader = notBuilt('PageHeader');
