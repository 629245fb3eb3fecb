import { type Entry, InstructionType } from 'questionpath';
import type { AppThunk } from '../../../core/store/AppStore';
import { deleteTemporaryImage } from '../../../platform/temporaryImages';
import { questionPathActions } from '../../questionPathActions';
import { tryWaiting } from './tryWaiting';

const imageKinds: readonly InstructionType[] = [
  InstructionType.SetPicture,
  InstructionType.SetDocPicture,
  InstructionType.SetDocument,
  InstructionType.SetDocDocscan,
];

/** Removes the pictures and pages of a question that the driver leaves unanswered. Those of answers stay. */
export function dropUnconfirmedImages(question: Entry | undefined): AppThunk {
  return (dispatch, getState) => {
    if (!question || !imageKinds.includes(question.instructionType)) return;
    const { attachedImages, scannedPages, forms } = getState().questionPath;
    const answers = new Set(forms.feedbacks.map(({ groupKey }) => groupKey));
    for (const { index, image } of fromTheEnd(attachedImages)) {
      if (answers.has(image.docSessionId)) continue;
      dispatch(questionPathActions.deletePicture(index));
      void tryWaiting('removal of a picture', () => deleteTemporaryImage(image.attachment.uri));
    }
    for (const { index, image } of fromTheEnd(scannedPages)) {
      if (!answers.has(image.docSessionId)) dispatch(questionPathActions.deleteDocument(index));
    }
  };
}

/** So that a removal does not move those which come after it. */
const fromTheEnd = <Image>(images: readonly Image[]) =>
  images.map((image, index) => ({ image, index })).reverse();
