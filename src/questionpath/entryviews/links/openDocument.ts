import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import type { AppThunk } from '@/core/store/storeTypes';
import type { PlanningHyperLink } from '@/planningstore/planningLinks';
import { downloadFile, downloadFolder, downloadPath, isDownloaded } from '@/platform/files/downloads';
import { openFile } from '@/platform/files/fileViewer';
import { keyValueStore } from '@/platform/storage/keyValueStore';
import { questionPathCreators } from '@/questionpath/actions/questionPathCreators';

const mimeTypes: Readonly<Record<string, string>> = {
  pdf: 'application/pdf',
  doc: 'application/msword',
  docx: 'application/vnd.openxmlformats-officedocument.wordprocessingml.document',
  png: 'image/png',
  jpg: 'image/jpg',
  jpeg: 'image/jpeg',
  gif: 'image/gif',
  mp4: 'video/mp4',
  mp3: 'audio/mpeg',
};

const getMimeType = (extension: string): string =>
  Object.hasOwn(mimeTypes, extension) ? (mimeTypes[extension] ?? '') : 'text/html';

const lastPart = (text: string, separator: string) => text.slice(text.lastIndexOf(separator) + 1);

const { GENERAL, COMMUNICATION } = LogFeatures;

/** Documents that are being opened or fetched: a second tap must not begin again. */
const busyNames = new Set<string>();

/** Two stops can have a document of the same name, so each stored one remembers where it came from. */
const addressKey = (name: string) => `documentAddress.${name}`;

/** Opens a document of the planning. It is fetched first when it is not stored yet, for which nobody waits. */
export function openDocument(link: PlanningHyperLink, progressKey: string): AppThunk<Promise<void>> {
  return async (dispatch) => {
    const { label, uri } = link;
    const extension = getExtension(uri);
    const name = getDocumentName(label, extension);
    const path = downloadPath(name);
    logger.info(GENERAL, 'Trying to open the downloaded file of fname ', label, extension);
    if (busyNames.has(name)) return;
    busyNames.add(name);

    const open = async () => {
      logger.info(GENERAL, 'Trying to open the downloaded file from path ', path);
      await openFile(path, getMimeType(extension));
    };
    const fetchAndOpen = async () => {
      try {
        await downloadFile(uri, path, (received, total) =>
          dispatch(showProgress(progressKey, total > 0 ? (100 * received) / total : 100)),
        );
        await keyValueStore.setItem(addressKey(name), uri);
        logger.info(GENERAL, 'i18n | File Saved to  ', path);
        dispatch(questionPathCreators.addHyperlink(link));
        await open();
      } catch (error) {
        logger.error(GENERAL, 'i18n | Error while Downloading : ', error);
      } finally {
        busyNames.delete(name);
      }
    };

    let isFetching = false;
    try {
      const address = await keyValueStore.getItem(addressKey(name));
      if ((address === undefined || address === uri) && (await isDownloaded(path))) {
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

/** After a failed download it is still marked, and one mark is all that the finished one takes away. */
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

/** The name under which a document is kept. Both parts come from the back office: neither may lead to another folder. */
export function getDocumentName(label: string, extension: string): string {
  const name = `${label}${extension && `.${extension}`}`.replace(/[/\\]/g, '_');
  return /^\.*$/.test(name) ? `document${name}` : name;
}
