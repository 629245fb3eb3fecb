import type { ReactNode, Ref } from 'react';

export interface PagerHandle {
  setPage: (index: number) => void;
}

export interface PagerProps {
  ref?: Ref<PagerHandle>;
  initialPage: number;
  /** The page that a swipe brought into view; `setPage` is not reported. */
  onPageSelected: (index: number) => void;
  /** One element a page. */
  children: ReactNode[];
}
