/*
 * Exports what `notBuilt` returns for the name of this marker.
 */
import { notBuilt } from '../utils/notBuilt';

export const Marker = notBuilt('Marker');
