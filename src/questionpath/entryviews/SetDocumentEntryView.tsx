import type { DocumentEntry, SetDocumentEntry } from 'questionpath';
import { placeholder } from '../placeholder';
import type { AnswerViewProps } from '../workflowTypes';

// Placeholder
export const SetDocumentEntryView =
  placeholder<AnswerViewProps<SetDocumentEntry | DocumentEntry>>('SetDocumentEntryView');
