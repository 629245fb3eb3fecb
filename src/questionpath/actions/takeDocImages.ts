import { FormFeatureType } from 'questionpath';
import type { AppThunk } from '@/core/store/storeTypes';
import { questionPathCreators } from './questionPathCreators';

/** The scanned pages or the pictures of one answer, as they were when it was given. */
export interface DocImages {
  sessionId: string;
  comment: string | undefined;
  images: readonly string[];
  /** Of scanned pages. That of pictures stands in the instruction set. */
  docType: number | undefined;
  isPicture: boolean;
}

export interface DocAnswer {
  type: FormFeatureType;
  sessionId: string;
  comment: string | undefined;
  /** It has images that no answer has named before. */
  isNew?: boolean;
}

/** Hands the answer's images over to be sent. Nothing if they have not changed since they were last taken. */
export function takeDocImages({
  type,
  sessionId,
  comment,
  isNew,
}: DocAnswer): AppThunk<DocImages | undefined> {
  return (dispatch, getState) => {
    const { questionPath } = getState();
    const isPicture = type === FormFeatureType.Picture;
    const isDocument = type === FormFeatureType.DocumentScan;
    const isChanged =
      (isPicture && questionPath.uploadImageChanges) || (isDocument && questionPath.uploadDocChanges);
    // The whole path has one mark for changed pictures, and sending those of another question may have removed it.
    if (!isChanged && !isNew) return undefined;
    dispatch(questionPathCreators.setUploadStatus(!isDocument, !isPicture, true));
    const pages = isPicture ? questionPath.attachedImages : questionPath.scannedPages;
    const { choiceIndex, docTypeUniqueId } = questionPath.selectedDocType ?? {};
    return {
      sessionId,
      comment,
      images: pages.filter(({ docSessionId }) => docSessionId === sessionId).map(({ base64 }) => base64),
      docType: isPicture ? undefined : (choiceIndex ?? docTypeUniqueId),
      isPicture,
    };
  };
}
