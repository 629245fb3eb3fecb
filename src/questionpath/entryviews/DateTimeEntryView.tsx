import type { ActionType, DateTimeEntry } from 'questionpath';
import { placeholder } from '../placeholder';
import type { ChangeViewProps } from '../workflowTypes';

// Placeholder
export const DateTimeEntryView = placeholder<ChangeViewProps<DateTimeEntry> & { actionType?: ActionType }>(
  'DateTimeEntryView',
);
