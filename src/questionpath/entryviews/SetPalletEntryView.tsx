import type { SetPalletEntry } from 'questionpath';
import { placeholder } from '../placeholder';
import type { AnswerViewProps } from '../workflowTypes';

// Placeholder
export const SetPalletEntryView = placeholder<AnswerViewProps<SetPalletEntry>>('SetPalletEntryView');
