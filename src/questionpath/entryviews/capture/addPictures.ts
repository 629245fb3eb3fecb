import { LogFeatures } from '../../../core/logging/LogFeatures';
import { logger } from '../../../core/logging/logger';
import type { AppThunk } from '../../../core/store/AppStore';
import { getBase64EncodedFromUri } from '../../../core/utils/getBase64EncodedFromUri';
import { type CapturedFile, captureMedia } from '../../../settings/captureMedia';
import { questionPathActions } from '../../questionPathActions';
import type { AttachedImage } from '../../state/QuestionPathState';
import { saveAtOnce } from './saveAtOnce';

/** Takes a photo, or lets the driver choose pictures. Nothing changes when he goes back. */
export function addPictures(source: 'camera' | 'gallery', sessionId: string): AppThunk<Promise<void>> {
  return async (dispatch) => {
    try {
      const files = (await captureMedia(source)) ?? [];
      const time = Date.now();
      const toPicture = async ({ path, base64 }: CapturedFile, index: number): Promise<AttachedImage> => ({
        docSessionId: sessionId,
        base64: base64 ?? (await getBase64EncodedFromUri(path)),
        // Several can come at once.
        attachment: { id: `${sessionId}${time + index}`, uri: path },
      });
      const pictures = await Promise.all(files.map(toPicture));
      if (pictures.length === 0) return;
      dispatch(questionPathActions.persistPicture(pictures));
      saveAtOnce();
    } catch (error) {
      logger.error(LogFeatures.QUESTIONPATH, 'SetPictures | handleCapture ', error);
    }
  };
}
