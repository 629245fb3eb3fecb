import type { PictureEntry, SetPictureEntry } from 'questionpath';
import { placeholder } from '../placeholder';
import type { AnswerViewProps } from '../workflowTypes';

// Placeholder
export const SetPictureEntryView =
  placeholder<AnswerViewProps<SetPictureEntry | PictureEntry>>('SetPictureEntryView');
