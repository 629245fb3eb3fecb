import type { SetScanEntry } from 'questionpath';
import { placeholder } from '../placeholder';
import type { ChangeViewProps } from '../workflowTypes';

// Placeholder
export const SetScanEntryView = placeholder<ChangeViewProps<SetScanEntry>>('SetScanEntryView');
