import type { ReactElement, ReactNode } from 'react';
import type { PageNavigation } from './pageRegistry';

/** What the header bar shows; the page that gains focus writes it. */
export interface HeaderBarOptions {
  title?: string;
  /** On a phone the page draws the header bar itself, to move it out of the way. */
  isInPageOnPhones?: boolean;
  onGoBack?: () => void;
  /** `onGoBack` is all that the back arrow does. */
  overruleDefaultGoBack?: boolean;
  navigation?: PageNavigation;
  getCenterComponent?: () => ReactElement;
  getLeftComponent?: () => ReactElement;
  /** Takes the place of the driver's picture, and gets that as `driver` to show it beside its own controls. */
  getRightComponent?: (driver?: ReactNode) => ReactElement;
}
