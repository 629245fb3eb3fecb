import { placeholder } from '../placeholder';
import type { QPStickyHeaderProps } from '../workflowTypes';

const NotBuilt = placeholder('QPStickyHeader');

// Placeholder
export function QPStickyHeader<ListProps extends object>(_props: QPStickyHeaderProps<ListProps>) {
  return <NotBuilt />;
}
