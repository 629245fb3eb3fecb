import { cloneElement, isValidElement, type ReactNode } from 'react';

/** An icon or another element of the caller with properties of ours; anything else stays as it is. */
export function copyElement(element: ReactNode, props: Readonly<Record<string, unknown>>): ReactNode {
  return isValidElement(element) ? cloneElement(element, props) : element;
}
