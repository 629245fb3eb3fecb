import { notBuilt } from '../utils/notBuilt';

export const InViewNavBar = notBuilt('InViewNavBar');
