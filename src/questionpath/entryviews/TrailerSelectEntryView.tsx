import type { TrailerSelectEntry } from 'questionpath';
import { placeholder } from '../placeholder';
import type { ChangeViewProps } from '../workflowTypes';

// Placeholder
export const TrailerSelectEntryView =
  placeholder<ChangeViewProps<TrailerSelectEntry>>('TrailerSelectEntryView');
