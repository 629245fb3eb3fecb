import type { InfoMessageEntry } from 'questionpath';
import { placeholder } from '../placeholder';
import type { AnswerViewProps } from '../workflowTypes';

// Placeholder
export const InfoMessageEntryView = placeholder<AnswerViewProps<InfoMessageEntry>>('InfoMessageEntryView');
