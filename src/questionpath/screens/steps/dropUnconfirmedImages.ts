import { type Entry, InstructionType } from 'questionpath';
import type { AppThunk } from '@/core/store/storeTypes';
import { deleteTemporaryImage } from '@/platform/files/temporaryImages';
import { questionPathActions } from '@/questionpath/questionPathActions';
import type { QuestionPathState } from '@/questionpath/state/QuestionPathState';
import { getActionTypeName, getImageNames, isLookingBack } from '@/questionpath/state/QuestionPathState';
import { tryWaiting } from './tryWaiting';

const imageKinds: readonly InstructionType[] = [
  InstructionType.SetPicture,
  InstructionType.SetDocPicture,
  InstructionType.SetDocument,
  InstructionType.SetDocDocscan,
];

/** Removes the pictures and pages of a question that the driver leaves unanswered. The images of answers stay. */
export function dropUnconfirmedImages(question: Entry | undefined): AppThunk {
  return (dispatch, getState) => {
    if (!question || !imageKinds.includes(question.instructionType)) return;
    const { questionPath } = getState();
    // The driver is looking through earlier answers, which he has not taken back.
    if (isLookingBack(questionPath[getActionTypeName(questionPath.qpDetails.actionType)])) return;
    const answered = getAnsweredImages(questionPath);
    for (const { index, image } of fromTheEnd(questionPath.attachedImages)) {
      if (answered.has(image.docSessionId) || answered.has(image.attachment.id)) continue;
      dispatch(questionPathActions.deletePicture(index));
      void tryWaiting('removal of a picture', () => deleteTemporaryImage(image.attachment.uri));
    }
    for (const { index, image } of fromTheEnd(questionPath.scannedPages)) {
      if (!answered.has(image.docSessionId)) dispatch(questionPathActions.deleteDocument(index));
    }
  };
}

/**
 * The names of all images that belong to answers. They are read from the answers, because not every path has forms, and
 * from the answer that the driver has begun in his other workflow.
 */
function getAnsweredImages(state: QuestionPathState): ReadonlySet<string> {
  const { forms, activities, registrations, qpDetails } = state;
  const isActivityShown = getActionTypeName(qpDetails.actionType) === 'activities';
  const putAside = (isActivityShown ? registrations : activities).lastAnswer;
  const answers = [activities, registrations]
    .flatMap(({ feedbacks, proposals }) => [...feedbacks, ...proposals])
    .map(({ entryData }) => entryData);
  return new Set([
    ...forms.feedbacks.map(({ groupKey }) => groupKey),
    ...getImageNames([...answers, putAside]),
  ]);
}

/** Backwards, so that removing an image does not shift the next ones. */
const fromTheEnd = <Image>(images: readonly Image[]) =>
  images.map((image, index) => ({ image, index })).reverse();
