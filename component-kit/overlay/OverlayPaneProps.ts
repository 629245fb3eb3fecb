import type { ReactNode } from 'react';

export interface OverlayPaneProps {
  /** Another layer lies above: nothing in here can be reached. */
  covered: boolean;
  /** Lies over the page instead of being it. */
  modal?: boolean;
  children?: ReactNode;
}
