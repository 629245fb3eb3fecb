import type { ReactNode, Ref } from 'react';

export interface PagerHandle {
  setPage: (index: number) => void;
}

export interface PagerProps {
  ref?: Ref<PagerHandle>;
  initialPage: number;
  /** Called with the page that the driver has swiped to, but not after `setPage`. */
  onPageSelected: (index: number) => void;
  /** One element for each page. */
  children: ReactNode[];
}
