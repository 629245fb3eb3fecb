import type { SetJobEntry } from 'questionpath';
import { placeholder } from '../placeholder';
import type { ChangeViewProps } from '../workflowTypes';

// Placeholder
export const SetJobEntryView = placeholder<ChangeViewProps<SetJobEntry>>('SetJobEntryView');
