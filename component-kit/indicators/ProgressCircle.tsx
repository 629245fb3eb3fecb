/*
 * Exports what `notBuilt` returns for the name of this circle.
 */
import { notBuilt } from '../utils/notBuilt';

export const ProgressCircle = notBuilt('ProgressCircle');
