import type { SelectProps } from '../types/SelectProps';
import { notBuilt } from '../utils/notBuilt';

export const Select = notBuilt<SelectProps>('Select');
