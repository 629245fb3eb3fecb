import { LogFeatures } from '../../../core/logging/LogFeatures';
import { logger } from '../../../core/logging/logger';
import type { AppThunk } from '../../../core/store/AppStore';
import { rotatePicture as rotateFile } from '../../../platform/media';
import { questionPathActions } from '../../questionPathActions';
import { deleteFile } from './removePictures';

let lastTurn: Promise<unknown> = Promise.resolve();

/** Turns the shown picture by a quarter, counter-clockwise. What the office gets stays as it was taken. */
export function rotatePicture(pictureId: string): AppThunk<Promise<void>> {
  return (dispatch, getState) => {
    const turn = async () => {
      const find = () =>
        getState().questionPath.attachedImages.find(({ attachment }) => attachment.id === pictureId);
      const before = find()?.attachment.uri;
      if (before === undefined) return;
      try {
        const uri = await rotateFile(before, -90);
        // Meanwhile the driver may have deleted it.
        if (find()) {
          const pictures = getState().questionPath.attachedImages.map((picture) =>
            picture.attachment.id === pictureId
              ? { ...picture, attachment: { ...picture.attachment, uri } }
              : picture,
          );
          dispatch(questionPathActions.persistPicture(pictures, true));
          deleteFile(before);
        } else deleteFile(uri);
      } catch (error) {
        logger.error(LogFeatures.QUESTIONPATH, 'QUESTIONPATH | Image rotation: ', error);
      }
    };
    // Each turn starts from the file that the last one has left.
    lastTurn = lastTurn.then(turn);
    return lastTurn as Promise<void>;
  };
}
