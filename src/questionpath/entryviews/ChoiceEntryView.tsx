import type { ChoiceBase } from 'questionpath';
import { placeholder } from '../placeholder';
import type { ChangeViewProps } from '../workflowTypes';

// Placeholder
export const ChoiceEntryView = placeholder<ChangeViewProps<ChoiceBase>>('ChoiceEntryView');
