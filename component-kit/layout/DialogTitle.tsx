/*
 * Exports as `DialogTitle` what `notBuilt` returns for that name, typed by `DialogTitleProps`.
 */
import type { DialogTitleProps } from '../types/DialogTitleProps';
import { notBuilt } from '../utils/notBuilt';

export const DialogTitle = notBuilt<DialogTitleProps>('DialogTitle');
