import { type CapturedFile, captureMedia, findLostMedia } from '@/core/capture/captureMedia';
import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import type { AppThunk } from '@/core/store/storeTypes';
import { alertNotLoaded } from '@/core/utils/alerts';
import { getBase64EncodedFromUri } from '@/core/utils/getBase64EncodedFromUri';
import { captureFor } from '@/platform/capture/lostPictures';
import { rotateImage } from '@/platform/capture/media';
import { deleteTemporaryImage } from '@/platform/files/temporaryImages';
import { questionPathActions } from '@/questionpath/questionPathActions';
import type { AttachedImage } from '@/questionpath/state/QuestionPathState';
import { saveAtOnce } from '../useEntryForm';

/** Takes a photo, or lets the driver choose pictures. Nothing changes when he goes back. */
export const addPictures = (source: 'camera' | 'gallery', sessionId: string): AppThunk<Promise<void>> =>
  keepPictures(sessionId, () => captureFor(sessionId, () => captureMedia(source)));

/** Pictures that the driver took for this question when the system ended the app behind its camera. */
export const addLostPictures = (sessionId: string): AppThunk<Promise<void>> =>
  keepPictures(sessionId, () => findLostMedia(sessionId));

function keepPictures(
  sessionId: string,
  capture: () => Promise<CapturedFile[] | undefined>,
): AppThunk<Promise<void>> {
  return async (dispatch) => {
    try {
      const files = (await capture()) ?? [];
      const time = Date.now();
      const toPicture = async ({ path, base64 }: CapturedFile, index: number): Promise<AttachedImage> => ({
        docSessionId: sessionId,
        base64: base64 ?? (await getBase64EncodedFromUri(path)),
        // Several pictures can come at the same time.
        attachment: { id: `${sessionId}${time + index}`, uri: path },
      });
      const pictures = await Promise.all(files.map(toPicture));
      if (pictures.length === 0) return;
      dispatch(questionPathActions.persistPicture(pictures));
      saveAtOnce();
    } catch (error) {
      logger.error(LogFeatures.QUESTIONPATH, 'SetPictures | handleCapture ', error);
      alertNotLoaded();
    }
  };
}

/** The state has one list for the pictures of all questions, and each removal shifts the later ones. */
export function removePictures(pictures: readonly AttachedImage[]): AppThunk {
  return (dispatch, getState) => {
    for (const { attachment } of pictures) {
      const { attachedImages } = getState().questionPath;
      const index = attachedImages.findIndex((other) => other.attachment.id === attachment.id);
      if (index < 0) continue;
      dispatch(questionPathActions.deletePicture(index));
      // An earlier answer may get its pictures back.
      const isHeld = getState().questionPath.attachedImages.some(
        ({ attachment: { id } }) => id === attachment.id,
      );
      if (!isHeld)
        deleteFile(attachment.uri, pictures.length === 1 ? 'SetPictures | handleDeleteSingle ' : undefined);
    }
  };
}

function deleteFile(uri: string, message = 'Cleaning Image Failed'): void {
  deleteTemporaryImage(uri).catch((error: unknown) => {
    logger.warn(LogFeatures.QUESTIONPATH, message, error, uri);
  });
}

let lastTurn: Promise<unknown> = Promise.resolve();

/** Turns the picture on screen by a quarter, counter-clockwise. The office gets it as it was taken. */
export function rotatePicture(pictureId: string): AppThunk<Promise<void>> {
  return (dispatch, getState) => {
    const turn = async () => {
      const find = () =>
        getState().questionPath.attachedImages.find(({ attachment }) => attachment.id === pictureId);
      const before = find()?.attachment.uri;
      if (before === undefined) return;
      const show = (uri: string) => {
        // The driver may have deleted the picture meanwhile.
        if (!find()) return deleteFile(uri);
        const pictures = getState().questionPath.attachedImages.map((picture) =>
          picture.attachment.id === pictureId
            ? { ...picture, attachment: { ...picture.attachment, uri } }
            : picture,
        );
        dispatch(questionPathActions.persistPicture(pictures, true));
        deleteFile(before);
      };
      await rotateImage(before, -90, show, (error) =>
        logger.error(LogFeatures.QUESTIONPATH, 'QUESTIONPATH | Image rotation: ', error),
      );
    };
    // Each turn starts from the file that the last turn has made.
    lastTurn = lastTurn.then(turn);
    return lastTurn as Promise<void>;
  };
}
