import type { PlanningContextProxy } from 'questionpath';
import type { FieldType } from '../../forms/FieldType';
import type { QuestionPathFormFeedback } from '../../forms/QuestionPathFormFeedback';

interface Answer {
  groupKey: string;
  planningContext: PlanningContextProxy | undefined;
}

/** What the driver has answered to one field of a form, at this planning item. */
export const findFormRecord = (
  records: readonly QuestionPathFormFeedback[],
  fieldType: FieldType,
  { groupKey, planningContext }: Answer,
): QuestionPathFormFeedback | undefined =>
  records.find(
    (record) =>
      record.fieldType === fieldType &&
      record.groupKey === groupKey &&
      !record.isDeleted &&
      record.planningContext?.planningId === planningContext?.planningId &&
      record.planningContext?.planningLevel === planningContext?.planningLevel,
  );
