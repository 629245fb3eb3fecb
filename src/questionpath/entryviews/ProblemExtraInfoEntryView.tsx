import type { SetExtraInfoEntry, SetProblemEntry } from 'questionpath';
import { placeholder } from '../placeholder';
import type { ChangeViewProps } from '../workflowTypes';

// Placeholder
export const ProblemExtraInfoEntryView =
  placeholder<ChangeViewProps<SetProblemEntry | SetExtraInfoEntry>>('ProblemExtraInfoEntryView');
