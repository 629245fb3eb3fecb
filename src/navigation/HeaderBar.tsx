import type { PageNavigation } from './PageProps';

export interface HeaderBarProps {
  navigation?: PageNavigation;
  /** Shows a menu button on pages that are not nested. */
  menu?: boolean;
}

// Placeholder: shows nothing yet.
export function HeaderBar(_props: HeaderBarProps) {
  return null;
}
