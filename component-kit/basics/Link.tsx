import type { LinkProps } from '../types/LinkProps';
import { notBuilt } from '../utils/notBuilt';

export const Link = notBuilt<LinkProps>('Link');
