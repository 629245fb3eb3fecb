import { notBuilt } from '../utils/notBuilt';

export const Pricing = notBuilt('Pricing');
