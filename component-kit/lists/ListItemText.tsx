import { Typography } from '../basics/Typography';
import { fittingText } from '../layout/fittingText';
import type { TypographyProps } from '../types/TypographyProps';

/** A text in a row, which shrinks beside other elements. */
export function ListItemText({ style, ...props }: TypographyProps) {
  return <Typography {...props} style={[fittingText.inRow, style]} />;
}
