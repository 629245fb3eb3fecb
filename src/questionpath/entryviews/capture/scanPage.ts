import { LogFeatures } from '../../../core/logging/LogFeatures';
import { logger } from '../../../core/logging/logger';
import type { AppThunk } from '../../../core/store/AppStore';
import { getBase64EncodedFromUri } from '../../../core/utils/getBase64EncodedFromUri';
import { scanDocument } from '../../../platform/documentScanner';
import type { DocumentScanForm } from '../../forms/DocumentScanForm';
import { DocumentFormData } from '../../forms/formdata/DocumentFormData';
import { questionPathActions } from '../../questionPathActions';
import { saveAtOnce } from './saveAtOnce';
import type { EntryForm } from './useEntryForm';

/** Adds what the driver scans to the document. Nothing changes when he closes the scanner. */
export function scanPage(
  { form, sessionId }: EntryForm<DocumentScanForm>,
  title: string,
): AppThunk<Promise<void>> {
  return async (dispatch, getState) => {
    dispatch(questionPathActions.showDocumentType(false));
    try {
      for (const path of await scanDocument(title)) {
        const uri = path.startsWith('/') ? `file://${path}` : path;
        const base64 = await getBase64EncodedFromUri(uri);
        dispatch(
          questionPathActions.persistDocument({ docSessionId: sessionId, base64, attachment: { uri } }),
        );
        saveAtOnce();
      }
    } catch (error) {
      logger.error(LogFeatures.QUESTIONPATH, 'SetDocument | handleCapture ', error);
      return;
    }
    const { currentAnswer } = getState().questionPath.forms;
    if (form && currentAnswer instanceof DocumentFormData && currentAnswer.documentUniqueId === sessionId) {
      await dispatch(questionPathActions.setFormFeedback(form, currentAnswer));
    }
  };
}
