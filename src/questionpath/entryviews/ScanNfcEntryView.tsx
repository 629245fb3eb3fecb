import type { ScanNfcEntry } from 'questionpath';
import { placeholder } from '../placeholder';
import type { AnswerViewProps } from '../workflowTypes';

// Placeholder
export const ScanNfcEntryView = placeholder<AnswerViewProps<ScanNfcEntry>>('ScanNfcEntryView');
