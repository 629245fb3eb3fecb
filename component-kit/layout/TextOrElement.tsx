import type { ReactNode } from 'react';
import { Typography } from '../basics/Typography';
import type { TypographyProps } from '../types/TypographyProps';
import { fittingText } from './fittingText';

/** Writes a text in the given look; an element of the caller stays as it is. */
export function TextOrElement({ children, style, ...look }: TypographyProps): ReactNode {
  if (typeof children !== 'string' && typeof children !== 'number') return children;
  return (
    <Typography {...look} style={[fittingText.inColumn, style]}>
      {children}
    </Typography>
  );
}
