/*
 * Exports as Dialog what `notBuilt` returns for that name, typed with DialogProps.
 */
import type { DialogProps } from '../types/DialogProps';
import { notBuilt } from '../utils/notBuilt';

export const Dialog = notBuilt<DialogProps>('Dialog');
