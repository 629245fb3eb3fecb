/*
 * Exports as `SideSheet` what `notBuilt` returns for that name.
 */
import { notBuilt } from '../utils/notBuilt';

export const SideSheet = notBuilt('SideSheet');
