/*
 * Exports as CheckBox whatever `notBuilt` returns for that name.
 */
import { notBuilt } from '../utils/notBuilt';

export const CheckBox = notBuilt('CheckBox');
