import { notBuilt } from '../utils/notBuilt';

export const BasicInfoBox = notBuilt('BasicInfoBox');
