import { notBuilt } from '../utils/notBuilt';

export const Snackbar = notBuilt('Snackbar');
