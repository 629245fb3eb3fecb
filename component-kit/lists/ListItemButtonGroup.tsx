import type { ComponentProps } from 'react';
import { ButtonGroup } from '../basics/ButtonGroup';

/** Segments of which one is chosen, at the end of a list row. */
export function ListItemButtonGroup({ containerStyle, ...props }: ComponentProps<typeof ButtonGroup>) {
  return <ButtonGroup {...props} containerStyle={[{ flex: 1 }, containerStyle]} />;
}
