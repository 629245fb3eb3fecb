import { AlphaNumericEntry, type SetExtraInfoEntry, type SetProblemEntry } from 'questionpath';
import type { ExtraInfoForm } from '../../forms/ExtraInfoForm';
import { FieldType } from '../../forms/FieldType';
import { ExtraInfoFormDataItem } from '../../forms/formdata/ExtraInfoFormDataItem';
import { ProblemFormDataItem } from '../../forms/formdata/ProblemFormDataItem';
import type { ProblemForm } from '../../forms/ProblemForm';
import { serverText } from '../../serverText';
import type { QuestionPathState } from '../../state/QuestionPathState';
import { findFormRecord } from '../capture/findFormRecord';
import type { EntryForm } from '../capture/useEntryForm';
import { getProposedText } from '../getProposedText';
import type { CommentedRow } from './CommentedRow';

const allItems = -1;

/** What the form offers at the planning item, with what the driver has ticked there before. */
export function createCommentedRows(
  question: SetProblemEntry | SetExtraInfoEntry,
  { form, planningContext }: EntryForm<ProblemForm | ExtraInfoForm>,
  state: QuestionPathState,
): CommentedRow[] {
  const { singleItemId, displayFromStorage } = question;
  const isSingle = singleItemId !== allItems;
  const items = isSingle
    ? [form?.getSingleItem(singleItemId)]
    : (form?.getPlanningLevelItems(planningContext?.planningLevel) ?? []);
  const { feedbacks, currentAnswer } = state.forms;
  // What he was typing when the app was killed.
  const held =
    currentAnswer instanceof ProblemFormDataItem || currentAnswer instanceof ExtraInfoFormDataItem
      ? currentAnswer
      : undefined;
  const proposal = isSingle ? getProposedText(question, state) : '';

  return items.flatMap((item) => {
    const text = serverText(item?.textId);
    if (!item || text === undefined) return [];
    const groupKey = item.getGroupKey();
    const recorded = findFormRecord(feedbacks, FieldType.Comment, { groupKey, planningContext })?.entryData;
    const isHeld =
      held?.getGroupKey() === groupKey && held.planningContext?.planningId === planningContext?.planningId;
    const { textField } = item;
    return {
      key: item.index,
      text,
      field: isSingle
        ? Object.assign(new AlphaNumericEntry(textField.id), textField, { displayFromStorage })
        : textField,
      checked: isHeld || recorded !== undefined || proposal !== '',
      comment: (isHeld && held?.comment) || recorded || proposal || undefined,
      recorded,
    };
  });
}
