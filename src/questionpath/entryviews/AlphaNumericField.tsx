import { placeholder } from '../placeholder';
import type { AlphaNumericEntryViewProps } from '../workflowTypes';

// Placeholder
export const AlphaNumericField = placeholder<AlphaNumericEntryViewProps>('AlphaNumericField');
