import { notBuilt } from '../utils/notBuilt';

export const ButtonGroup = notBuilt('ButtonGroup');
