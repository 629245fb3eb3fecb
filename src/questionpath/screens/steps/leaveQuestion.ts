import { type ActionType, type EntryData, EntryDataType } from 'questionpath';
import { steps } from '@/core/store/saving/steps';
import type { AppThunk } from '@/core/store/storeTypes';
import { settleRemovedImages } from '@/questionpath/actions/imageUploads';
import { allImagesTaken, isTakingInImages } from '@/questionpath/entryviews/capture/takingIn';
import { questionPathActions } from '@/questionpath/questionPathActions';
import { getActionTypeName, getEditedFeedback, isLookingBack } from '@/questionpath/state/QuestionPathState';
import { sendImages, toImageAnswer, withAllImages } from './sendImages';
import { tryWaiting } from './tryWaiting';

/** To be called before the overview or another page takes the place of the question. */
export function leaveQuestion(
  actionType: ActionType,
  pendingAnswer: EntryData | undefined,
): AppThunk<Promise<void>> {
  return async (dispatch, getState) => {
    await dispatch(putAnswerAside(actionType, pendingAnswer));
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

/**
 * Keeps the answer that the driver has begun at the question that waits. An earlier answer keeps a change only if that
 * counts without "Next".
 */
export function putAnswerAside(
  actionType: ActionType,
  pendingAnswer: EntryData | undefined,
): AppThunk<Promise<void>> {
  return async (dispatch, getState) => {
    const readPath = () => getState().questionPath[getActionTypeName(actionType)];
    if (!isLookingBack(readPath())) {
      if (pendingAnswer) dispatch(questionPathActions.setLastAnswer(actionType, pendingAnswer));
      return;
    }
    if (isTakingInImages()) {
      // Hides the buttons meanwhile.
      dispatch(questionPathActions.setIsEntryLoading(true));
      await allImagesTaken();
      dispatch(questionPathActions.setIsEntryLoading(false));
    }
    const change = dispatch(findChange(actionType, pendingAnswer));
    if (change) void tryWaiting('change of an answer', () => dispatch(keepChange(actionType, change)));
    else dispatch(settleRemovedImages(false));
    if (readPath().isUserEditingQuestion) {
      dispatch(questionPathActions.setUserEditingQuestion(actionType, false));
    }
  };
}

/** The changed answer, if it counts without "Next". A mere look at images tells the office nothing. */
function findChange(
  actionType: ActionType,
  pendingAnswer: EntryData | undefined,
): AppThunk<EntryData | undefined> {
  return (_dispatch, getState) => {
    const { questionPath } = getState();
    const earlier = getEditedFeedback(questionPath[getActionTypeName(actionType)])?.entryData;
    const begun = pendingAnswer ?? earlier;
    if (!begun) return undefined;
    if (kindsOfForms.includes(begun.type)) return pendingAnswer;
    if (!kindsWithImages.includes(begun.type)) return undefined;
    const answer = withAllImages(begun, questionPath);
    const isReplaced = questionPath.scannedPages.some(({ isRemoved }) => isRemoved);
    return isReplaced || JSON.stringify(answer) !== JSON.stringify(earlier) ? answer : undefined;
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
