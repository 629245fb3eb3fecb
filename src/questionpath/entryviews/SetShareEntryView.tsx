import type { SetShareEntry } from 'questionpath';
import { placeholder } from '../placeholder';
import type { ChangeViewProps } from '../workflowTypes';

// Placeholder
export const SetShareEntryView = placeholder<ChangeViewProps<SetShareEntry>>('SetShareEntryView');
