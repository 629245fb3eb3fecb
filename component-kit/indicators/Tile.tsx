import { notBuilt } from '../utils/notBuilt';

export const Tile = notBuilt('Tile');
