import type { SetProductEntry } from 'questionpath';
import { placeholder } from '../placeholder';
import type { ChangeViewProps } from '../workflowTypes';

// Placeholder
export const SetProductEntryView = placeholder<ChangeViewProps<SetProductEntry>>('SetProductEntryView');
