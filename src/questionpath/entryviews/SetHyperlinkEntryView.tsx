import type { SetHyperlinkEntry } from 'questionpath';
import { placeholder } from '../placeholder';
import type { ChangeViewProps } from '../workflowTypes';

// Placeholder
export const SetHyperlinkEntryView = placeholder<ChangeViewProps<SetHyperlinkEntry>>('SetHyperlinkEntryView');
