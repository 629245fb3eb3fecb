import type { SetSignatureEntry } from 'questionpath';
import { placeholder } from '../placeholder';
import type { ChangeViewProps } from '../workflowTypes';

// Placeholder
export const SetSignatureEntryView = placeholder<ChangeViewProps<SetSignatureEntry>>('SetSignatureEntryView');
