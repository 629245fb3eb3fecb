import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import type { AppThunk } from '@/core/store/storeTypes';
import { alertNotLoaded } from '@/core/utils/alerts';
import type { PlanningHyperLink } from '@/planningstore/planningLinks';
import {
  getDocumentName,
  getFileExtensionType,
  isDocumentStored,
  storeDocument,
} from '@/planningstore/storedDocuments';
import { downloadFolder, downloadPath } from '@/platform/files/downloads';
import { openFile } from '@/platform/files/fileViewer';
import { questionPathCreators } from '@/questionpath/actions/questionPathCreators';

const lastPart = (text: string, separator: string) => text.slice(text.lastIndexOf(separator) + 1);

const { GENERAL, COMMUNICATION } = LogFeatures;

/** Documents that are being opened or downloaded, which a second tap must not start again. */
const busyNames = new Set<string>();

/**
 * Opens a document of the planning. When it is not stored yet, this resolves before the download has ended; `onFailure`
 * is called when that fails.
 */
export function openDocument(
  link: PlanningHyperLink,
  progressKey: string,
  onFailure?: () => void,
): AppThunk<Promise<void>> {
  return async (dispatch) => {
    const { label, uri } = link;
    const extension = getExtension(uri);
    const name = getDocumentName(label, extension);
    const path = downloadPath(name);
    logger.info(GENERAL, 'Trying to open the downloaded file of type ', extension);
    if (busyNames.has(name)) return;
    busyNames.add(name);

    const open = () => openFile(path, getFileExtensionType(extension));
    const fetchAndOpen = async () => {
      try {
        await storeDocument(name, uri, (percentage) => dispatch(showProgress(progressKey, percentage)));
        logger.info(GENERAL, 'i18n | File Saved');
        dispatch(questionPathCreators.addHyperlink(link));
        await open();
      } catch (error) {
        logger.error(GENERAL, 'i18n | Error while Downloading : ', error);
        alertNotLoaded();
        onFailure?.();
      } finally {
        busyNames.delete(name);
      }
    };

    let isFetching = false;
    try {
      if (await isDocumentStored(name, uri)) {
        await open();
        dispatch(questionPathCreators.addHyperlink(link));
        return;
      }
      logger.info(GENERAL, 'i18n | File does not Exist. Download triggered in storagePath :', downloadFolder);
      dispatch(markInProgress(link));
      isFetching = true;
      void fetchAndOpen();
    } catch (error) {
      logger.warn(COMMUNICATION, 'Downloading File | Storage Permission Error : ', error);
      throw error;
    } finally {
      if (!isFetching) busyNames.delete(name);
    }
  };
}

/** A failed download leaves its mark. A second one must not be added, since a finished download removes only one. */
function markInProgress(link: PlanningHyperLink): AppThunk {
  return (dispatch, getState) => {
    const { inProgress } = getState().questionPath.hyperlinks;
    if (inProgress.some(({ label }) => label === link.label)) return;
    dispatch(questionPathCreators.addInProgressHyperlink(link));
  };
}

/** Only whole percents are shown, and a download reports each of its many pieces. */
function showProgress(progressKey: string, percentage: number): AppThunk {
  return (dispatch, getState) => {
    const shown = getState().questionPath.hyperlinkDocumentProgress[progressKey];
    if (shown !== undefined && Math.trunc(shown) === Math.trunc(percentage)) return;
    dispatch(questionPathCreators.setHyperlinkDocumentProgress({ [progressKey]: percentage }));
  };
}

/** The ending of the document's name, which an address can have in its query or not at all. */
export function getExtension(uri: string): string {
  const [address = ''] = uri.split(/[?#]/);
  const fileName = lastPart(address, '/');
  const candidates = [uri, fileName].filter((text) => text.includes('.')).map((text) => lastPart(text, '.'));
  return candidates.find((candidate) => /^[a-z\d]+$/i.test(candidate)) ?? '';
}
