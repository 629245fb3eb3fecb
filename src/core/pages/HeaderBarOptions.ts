import type { ReactElement, ReactNode } from 'react';
import type { PageNavigation } from './pageRegistry';

/** The content of the header bar, set by the page on view. */
export interface HeaderBarOptions {
  title?: string;
  /** On a phone the page draws the header bar itself, to move it out of the way. */
  isInPageOnPhones?: boolean;
  onGoBack?: () => void;
  /** The back arrow only calls `onGoBack`. */
  overruleDefaultGoBack?: boolean;
  navigation?: PageNavigation;
  getCenterComponent?: () => ReactElement;
  getLeftComponent?: () => ReactElement;
  /** Takes the place of the driver's picture, and gets that as `driver` to show it beside its own controls. */
  getRightComponent?: (driver?: ReactNode) => ReactElement;
}
