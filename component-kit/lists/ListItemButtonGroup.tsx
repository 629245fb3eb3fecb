import type { ComponentProps } from 'react';
import { ButtonGroup } from '../basics/ButtonGroup';

/** A button group at the end of a row. */
export function ListItemButtonGroup({ containerStyle, ...props }: ComponentProps<typeof ButtonGroup>) {
  return <ButtonGroup {...props} containerStyle={[{ flex: 1 }, containerStyle]} />;
}
