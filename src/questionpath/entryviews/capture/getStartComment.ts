import { FieldType } from '../../forms/FieldType';
import { DocumentFormData } from '../../forms/formdata/DocumentFormData';
import { PictureFormData } from '../../forms/formdata/PictureFormData';
import type { QuestionPathForm } from '../../forms/QuestionPathForm';
import type { FormsState } from '../../state/QuestionPathState';
import { findFormRecord } from './findFormRecord';
import type { EntryForm } from './useEntryForm';

/** The comment as the driver has left it: when the app was killed, when he turned to the overview, or in an answer. */
export function getStartComment(
  { currentAnswer, feedbacks }: FormsState,
  { sessionId, planningContext }: EntryForm<QuestionPathForm>,
  pendingComment: string | undefined,
): string | undefined {
  const isImages = currentAnswer instanceof PictureFormData || currentAnswer instanceof DocumentFormData;
  const held = isImages && currentAnswer.getGroupKey() === sessionId ? currentAnswer.comment : undefined;
  const recorded = findFormRecord(feedbacks, FieldType.Comment, { groupKey: sessionId, planningContext });
  return held || pendingComment || recorded?.entryData || undefined;
}
