import { notBuilt } from '../utils/notBuilt';

export const Card = notBuilt('Card');
