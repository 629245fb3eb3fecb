import { Typography } from '../basics/Typography';
import { fittingText } from '../layout/fittingText';
import type { TypographyProps } from '../types/TypographyProps';

/** A text of a list row, which gives way to what stands beside it. */
export function ListItemText({ style, ...props }: TypographyProps) {
  return <Typography {...props} style={[fittingText.inRow, style]} />;
}
