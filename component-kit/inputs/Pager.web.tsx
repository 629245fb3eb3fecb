import type { PagerProps } from './PagerProps';

/** Browsers turn no pages by swiping. */
export function Pager(_: PagerProps) {
  return null;
}
