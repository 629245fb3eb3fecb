import { type ActionType, type EntryData, EntryDataType } from 'questionpath';
import { steps } from '@/core/store/saving/steps';
import type { AppThunk } from '@/core/store/storeTypes';
import { questionPathActions } from '@/questionpath/questionPathActions';
import { getActionTypeName, getEditedFeedback, isLookingBack } from '@/questionpath/state/QuestionPathState';
import { sendImages, toImageAnswer } from './sendImages';
import { tryWaiting } from './tryWaiting';

/** To be called before the overview or another page takes the place of the question. */
export function leaveQuestion(
  actionType: ActionType,
  pendingAnswer: EntryData | undefined,
): AppThunk<Promise<void>> {
  return async (dispatch, getState) => {
    dispatch(putAnswerAside(actionType, pendingAnswer));
    await tryWaiting('undoing an edit', () => dispatch(questionPathActions.undoRewind(actionType)));
    const { entryError, isSearchBarVisible } = getState().questionPath;
    if (entryError) dispatch(questionPathActions.setEntryError(false));
    if (!isSearchBarVisible) return;
    dispatch(questionPathActions.setSearchBarVisible(false));
    dispatch(questionPathActions.setQPCameraVisible(false));
    dispatch(questionPathActions.updateSearchText(''));
  };
}

/** Answers whose forms record each change at once. */
const kindsOfForms: readonly EntryDataType[] = [
  EntryDataType.Pallets,
  EntryDataType.ProductScan,
  EntryDataType.Problems,
  EntryDataType.ExtraInfo,
];
/** Answers with something that the driver may not get a second time, such as a photo of a load that has left. */
const kindsWithImages: readonly EntryDataType[] = [
  EntryDataType.Pictures,
  EntryDataType.Document,
  EntryDataType.Signature,
];

/** Whether the changed answer counts without "Next". A mere look at images tells the office nothing. */
const isKept = (answer: EntryData, earlier: EntryData | undefined): boolean =>
  kindsOfForms.includes(answer.type) ||
  (kindsWithImages.includes(answer.type) && JSON.stringify(answer) !== JSON.stringify(earlier));

/**
 * Keeps the answer that the driver has begun at the question that waits. An earlier answer keeps a change only if that
 * counts without "Next".
 */
export function putAnswerAside(actionType: ActionType, pendingAnswer: EntryData | undefined): AppThunk {
  return (dispatch, getState) => {
    const path = getState().questionPath[getActionTypeName(actionType)];
    if (pendingAnswer && !isLookingBack(path)) {
      dispatch(questionPathActions.setLastAnswer(actionType, pendingAnswer));
    } else if (pendingAnswer && isKept(pendingAnswer, getEditedFeedback(path)?.entryData)) {
      void tryWaiting('change of an answer', () => dispatch(keepChange(actionType, pendingAnswer)));
    }
    if (path.isUserEditingQuestion) dispatch(questionPathActions.setUserEditingQuestion(actionType, false));
  };
}

/** The changed answer is saved together with its form and its images. */
function keepChange(actionType: ActionType, answer: EntryData): AppThunk<Promise<void>> {
  return (dispatch, getState) =>
    steps.take(async () => {
      const { questionPath } = getState();
      const { currentForm, currentAnswer } = questionPath.forms;
      const imageAnswer = toImageAnswer(answer, questionPath);
      // The comment that was typed last is not recorded yet.
      const recorded =
        currentForm && currentAnswer?.formId
          ? dispatch(questionPathActions.setFormFeedback(currentForm, currentAnswer))
          : undefined;
      await Promise.all([
        dispatch(sendImages(actionType, imageAnswer, recorded)),
        dispatch(questionPathActions.keepChange(actionType, answer)),
      ]);
    });
}
