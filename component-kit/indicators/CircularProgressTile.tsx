/*
 * Exports what `notBuilt` returns for the name of this tile.
 */
import { notBuilt } from '../utils/notBuilt';

export const CircularProgressTile = notBuilt('CircularProgressTile');
