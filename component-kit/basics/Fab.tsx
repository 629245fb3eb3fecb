import { notBuilt } from '../utils/notBuilt';

export const Fab = notBuilt('Fab');
