import type { ShowTableContentsEntry } from 'questionpath';
import { placeholder } from '../placeholder';
import type { ChangeViewProps } from '../workflowTypes';

// Placeholder
export const STCEntryView = placeholder<ChangeViewProps<ShowTableContentsEntry>>('STCEntryView');
