import {
  type ActionType,
  DocumentData,
  type EntryData,
  FormFeatureType,
  SetPictureData,
  SignatureData,
  type SignatureFormData,
} from 'questionpath';
import type { AppThunk } from '@/core/store/storeTypes';
import { withinTime } from '@/core/utils/promises';
import { findImages, type ImageAnswer, takeImages } from '@/questionpath/actions/imageUploads';
import { questionPathActions } from '@/questionpath/questionPathActions';
import type { QuestionPathState } from '@/questionpath/state/QuestionPathState';
import { tryWaiting } from './tryWaiting';

/** Milliseconds. Images for which the queue has no room are sent at once, and the driver cannot wait so long. */
const longestWait = 10_000;

/**
 * Sends the pictures, pages or signature of the answer, unless the office has them already. They go after the answer to
 * their form, if the path has one. Resolves when they are in the queue. They are read at once, because the path may end
 * and remove them.
 */
export function sendImages(
  actionType: ActionType,
  answer: ImageAnswer | undefined,
  recorded: Promise<void> | undefined,
): AppThunk<Promise<void>> {
  return async (dispatch) => {
    const images = answer && dispatch(takeImages(actionType, answer));
    if (!images) return;
    const sent = tryWaiting('uploadDocImage', async () => {
      await recorded;
      await dispatch(questionPathActions.uploadDocImage(images));
    });
    await withinTime(longestWait, sent).catch(() => undefined);
  };
}

/** The answer with the images that its question has by now. Undefined when a picture or page is missing. */
export function withAllImages(answer: EntryData, state: QuestionPathState): EntryData | undefined {
  const { type, uid } = toImageAnswer(answer, state) ?? {};
  if (!type || !uid || answer instanceof SignatureData) return answer;
  const { names } = findImages(state, type, uid);
  if (names.length === 0) return undefined;
  if (answer instanceof SetPictureData) return new SetPictureData([...names], answer.comment);
  const { choiceIndex = -1, text = '' } =
    state.scannedPages.find(({ docSessionId, isRemoved }) => docSessionId === uid && !isRemoved)?.docType ??
    {};
  return new DocumentData(names.length, (answer as DocumentData).comment, uid, choiceIndex, text);
}

/** Undefined for an answer that can have no images. */
export function toImageAnswer(
  answer: EntryData,
  { attachedImages, signatureImage, forms }: QuestionPathState,
): ImageAnswer | undefined {
  if (answer instanceof SetPictureData) {
    const { pictureIds, comment } = answer;
    const picture = attachedImages.find(({ attachment }) => pictureIds.includes(attachment.id));
    return picture && { type: FormFeatureType.Picture, uid: picture.docSessionId, comment };
  }
  if (answer instanceof DocumentData) {
    return { type: FormFeatureType.DocumentScan, uid: answer.documentSessionId, comment: answer.comment };
  }
  if (answer instanceof SignatureData) {
    const { signaturePictureId } = (forms.currentAnswer ?? {}) as Partial<SignatureFormData>;
    const uid = signatureImage.uid ?? signaturePictureId;
    return uid ? { type: FormFeatureType.Signature, uid, comment: answer.customerCommentText } : undefined;
  }
  return undefined;
}
