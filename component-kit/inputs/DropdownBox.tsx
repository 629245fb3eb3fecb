import { notBuilt } from '../utils/notBuilt';

export const DropdownBox = notBuilt('DropdownBox');
