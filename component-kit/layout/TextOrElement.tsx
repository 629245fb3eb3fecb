import type { ReactNode } from 'react';
import { Typography } from '../basics/Typography';
import type { TypographyProps } from '../types/TypographyProps';

/** Writes a text in the given look; an element of the caller stays as it is. */
export function TextOrElement({ children, ...look }: TypographyProps): ReactNode {
  if (typeof children !== 'string' && typeof children !== 'number') return children;
  return <Typography {...look}>{children}</Typography>;
}
