import { cloneElement, isValidElement, type ReactNode } from 'react';

/** Adds properties to an element. Everything else is returned unchanged. */
export function copyElement(element: ReactNode, props: Readonly<Record<string, unknown>>): ReactNode {
  return isValidElement(element) ? cloneElement(element, props) : element;
}
