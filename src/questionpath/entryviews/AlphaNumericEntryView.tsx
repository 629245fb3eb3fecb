import { placeholder } from '../placeholder';
import type { AlphaNumericEntryViewProps } from '../workflowTypes';

// Placeholder
export const AlphaNumericEntryView = placeholder<AlphaNumericEntryViewProps>('AlphaNumericEntryView');
