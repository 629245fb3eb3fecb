import type { SelectedDocType } from '../../state/QuestionPathState';
import type { SearchableItem } from '../../workflowTypes';

/** A kind of document, as the driver picks it. */
export interface DocTypeItem extends Omit<SelectedDocType, 'key' | 'text'>, SearchableItem {
  key: number;
}
