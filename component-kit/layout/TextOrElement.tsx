import type { ReactNode } from 'react';
import { Typography } from '../basics/Typography';
import type { TypographyProps } from '../types/TypographyProps';
import { fittingText } from './fittingText';

/** Renders a text with the given properties, and an element as it is. */
export function TextOrElement({ children, style, ...look }: TypographyProps): ReactNode {
  if (typeof children !== 'string' && typeof children !== 'number') return children;
  return (
    <Typography {...look} style={[fittingText.inColumn, style]}>
      {children}
    </Typography>
  );
}
