import { placeholder } from '../placeholder';
import type { SearchableItem, SearchableListProps } from '../workflowTypes';

const NotBuilt = placeholder('SearchableList');

// Placeholder
export function SearchableList<Item extends SearchableItem>(_props: SearchableListProps<Item>) {
  return <NotBuilt />;
}
