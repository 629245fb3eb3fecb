import type { ReactNode } from 'react';

export interface OverlayPaneProps {
  /** Whether another layer is above. Then nothing in this one can be reached. */
  covered: boolean;
  /** Whether this is a layer over the page, and not the page itself. */
  modal?: boolean;
  hidden?: boolean;
  children?: ReactNode;
}
