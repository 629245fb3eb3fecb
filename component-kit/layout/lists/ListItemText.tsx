import { Typography } from '../../basics/Typography';
import type { TypographyProps } from '../../types/TypographyProps';
import { fittingText } from '../fittingText';

/** A text of a list row, which gives way to what stands beside it. */
export function ListItemText({ style, ...props }: TypographyProps) {
  return <Typography {...props} style={[fittingText.inRow, style]} />;
}
