import type { ButtonProps } from '../types/ButtonProps';
import { notBuilt } from '../utils/notBuilt';

export const Button = notBuilt<ButtonProps>('Button');
