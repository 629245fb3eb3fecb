import { notBuilt } from '../utils/notBuilt';

export const DropdownSheet = notBuilt('DropdownSheet');
