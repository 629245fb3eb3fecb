import type { PagerProps } from './PagerProps';

/** In a browser, pages cannot be swiped. */
export function Pager(_: PagerProps) {
  return null;
}
