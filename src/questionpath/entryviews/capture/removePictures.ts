import { LogFeatures } from '../../../core/logging/LogFeatures';
import { logger } from '../../../core/logging/logger';
import type { AppThunk } from '../../../core/store/AppStore';
import { deleteTemporaryImage } from '../../../platform/temporaryImages';
import { questionPathActions } from '../../questionPathActions';
import type { AttachedImage } from '../../state/QuestionPathState';

/** The path has one list for all its pictures, in which each removal moves what comes after it. */
export function removePictures(pictures: readonly AttachedImage[]): AppThunk {
  return (dispatch, getState) => {
    for (const { attachment } of pictures) {
      const { attachedImages } = getState().questionPath;
      const index = attachedImages.findIndex((other) => other.attachment.id === attachment.id);
      if (index < 0) continue;
      dispatch(questionPathActions.deletePicture(index));
      deleteFile(attachment.uri);
    }
  };
}

export function deleteFile(uri: string): void {
  deleteTemporaryImage(uri).catch((error: unknown) => {
    logger.warn(LogFeatures.QUESTIONPATH, 'Cleaning Image Failed', error);
  });
}
