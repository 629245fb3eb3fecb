import { type ActionType, FormFeatureType } from 'questionpath';
import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import type { AppThunk } from '@/core/store/storeTypes';
import { deleteTemporaryImage } from '@/platform/files/temporaryImages';
import { getRun, type QuestionPathState, type SentImages } from '../state/QuestionPathState';
import { questionPathAction } from '../state/questionPathAction';

/** A question whose answer has scanned pages, pictures or a signature. */
export interface ImageAnswer {
  type: FormFeatureType;
  /** The id of its images at the office. */
  uid: string;
  comment: string | undefined;
}

/** The images of one answer, as they were when it was given. Empty when the driver has removed them all. */
export interface ImageUpload {
  uid: string;
  comment: string | undefined;
  images: readonly string[];
  /** The type of document of scanned pages. Other images have the name of their type in the instruction set. */
  docType: number | 'Picture' | 'Signature' | undefined;
}

interface FoundImages {
  images: readonly string[];
  names: readonly string[];
  docType?: number;
}

/** The images of the answer, to be sent. Undefined if the office has the same ones, or has none and needs none. */
export function takeImages(
  actionType: ActionType | undefined,
  { type, uid, comment = '' }: ImageAnswer,
): AppThunk<ImageUpload | undefined> {
  return (dispatch, getState) => {
    dispatch(settleRemovedImages(true));
    const { questionPath } = getState();
    const { images, names, docType } = findImages(questionPath, type, uid);
    const sent: SentImages = { askedBy: getRun(questionPath, actionType), names, comment, docType };
    if (!isNews(questionPath.sentImages[uid], sent)) return undefined;
    dispatch(questionPathAction('setSentImages', { uid, sent }));
    const isDocument = type === FormFeatureType.DocumentScan;
    const name = type === FormFeatureType.Picture ? 'Picture' : 'Signature';
    return { uid, comment, images, docType: isDocument ? docType : name };
  };
}

/** What the driver has removed from an earlier answer goes when he gives another one. Otherwise it is back. */
export function settleRemovedImages(isAnswered: boolean): AppThunk {
  return (dispatch, getState) => {
    const { attachedImages, scannedPages } = getState().questionPath;
    const pictures = attachedImages.filter(({ isRemoved }) => isRemoved);
    if (pictures.length === 0 && !scannedPages.some(({ isRemoved }) => isRemoved)) return;
    dispatch(questionPathAction('settleRemovedImages', { isAnswered }));
    for (const { attachment } of isAnswered ? pictures : []) {
      deleteTemporaryImage(attachment.uri).catch((error: unknown) => {
        logger.warn(LogFeatures.QUESTIONPATH, 'Cleaning Image Failed', error);
      });
    }
  };
}

/** Whether the answer has other pictures or pages, or another signature, than the office. */
export function hasNewImages(state: QuestionPathState, { type, uid }: ImageAnswer): boolean {
  const { names, docType } = findImages(state, type, uid);
  const before = state.sentImages[uid];
  return isNews(before, { names, docType, askedBy: 0, comment: before?.comment ?? '' });
}

function isNews(before: SentImages | undefined, { names, comment, docType }: SentImages): boolean {
  if (!before) return names.length > 0;
  return (
    before.comment !== comment || before.docType !== docType || before.names.join('\n') !== names.join('\n')
  );
}

/** The images of an answer that are not removed. */
export function findImages(
  { scannedPages, attachedImages, signatureImage }: QuestionPathState,
  type: FormFeatureType,
  uid: string,
): FoundImages {
  if (type === FormFeatureType.Signature) {
    const { image, uid: ownUid = uid } = signatureImage;
    const images = image && ownUid === uid ? [image] : [];
    return { images, names: images };
  }
  if (type === FormFeatureType.Picture) {
    const pictures = attachedImages.filter(
      ({ docSessionId, isRemoved }) => docSessionId === uid && !isRemoved,
    );
    return {
      images: pictures.map(({ base64 }) => base64),
      names: pictures.map(({ attachment }) => attachment.id),
    };
  }
  const pages = scannedPages.filter(({ docSessionId, isRemoved }) => docSessionId === uid && !isRemoved);
  const { choiceIndex, docTypeUniqueId } = pages[0]?.docType ?? {};
  return {
    images: pages.map(({ base64 }) => base64),
    names: pages.map(({ attachment }) => attachment.uri),
    docType: choiceIndex ?? docTypeUniqueId,
  };
}
