import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import type { AppDispatch, AppThunk } from '@/core/store/storeTypes';
import { popupTypes } from '@/planning/state/PlanningState';
import { planningActions } from '@/planning/state/planningActions';
import {
  getDocumentName,
  getFileExtensionType,
  isDocumentStored,
  storeDocument,
} from '@/planningstore/storedDocuments';
import { platformKind } from '@/platform/device/platformKind';
import { deleteDownloadFolder, downloadPath } from '@/platform/files/downloads';
import { openFile } from '@/platform/files/fileViewer';
import { openLink } from '@/platform/otherapps/links';
import { startThirdPartyActivity } from '@/platform/otherapps/thirdPartyApps';
import { keyValueStore } from '@/platform/storage/keyValueStore';
import { type InfoEntry, InfoTabIconNames } from './tripInfoAdapter';

const { GENERAL, PLANNING, OTHER } = LogFeatures;

/** Documents that are being fetched or opened. A second tap on one of them does nothing. */
const busyNames = new Set<string>();

/** Opens the link, app or document of a row. A document that is not stored yet is fetched first. */
export async function onPressPlanningInfoItem(
  entry: InfoEntry,
  planningId: number,
  itemTitle: string,
  dispatch: AppDispatch,
): Promise<void> {
  if (entry.fileName !== undefined)
    return dispatch(openDocument(entry, entry.fileName, planningId, itemTitle));
  try {
    await launch(entry);
  } catch {
    dispatch(planningActions.setShowModalPopUpFor(popupTypes.HYPERLINK_ERROR, true));
    logger.error(PLANNING, 'Info Action Helper | launch failed: ', entry.iconName);
  }
}

function launch({ iconName, link, extras, action }: InfoEntry): Promise<void> {
  if (iconName === InfoTabIconNames.ThirdPartyIcon)
    return startThirdPartyActivity(JSON.stringify(extras), link, action);
  const callScheme = platformKind() === 'ios' ? 'telprompt:' : 'tel:';
  return openLink(iconName === InfoTabIconNames.HyperLinkInfoCallIcon ? callScheme + link : link);
}

function openDocument(
  { Name, link }: InfoEntry,
  fileName: string,
  planningId: number,
  itemTitle: string,
): AppThunk<Promise<void>> {
  return async (dispatch) => {
    // The query of an address, such as its signature, is no part of the document's name.
    const [plainName = ''] = fileName.split(/[?#]/);
    const name = getDocumentName(plainName, '');
    const path = downloadPath(name);
    const type = getFileExtensionType(plainName.split('.')[1]);
    if (busyNames.has(name)) return;
    busyNames.add(name);
    try {
      if (await isDocumentStored(name, link)) {
        void showFile(path, type, dispatch).catch((error) =>
          logger.error(GENERAL, 'i18n | Error while Opening : ', error),
        );
        return;
      }
      logger.info(GENERAL, 'i18n | File does not Exist. Download triggered');
      // Closes the notice of an earlier document, which would be taken for that of this one.
      dispatch(planningActions.setDocumentSnackBarStatus(false));
      dispatch(planningActions.setDocumentDownloadInProgress(planningId, fileName));
      await storeDocument(name, link, (percentage) => dispatch(showProgress(percentage)));
      logger.info(GENERAL, 'i18n | File Saved to  ', path);
      dispatch(planningActions.setDocumentDownloadCompleted(planningId, fileName));
      dispatch(planningActions.setDocumentSnackBarDetails(itemTitle, fileName, path, type, Name));
      dispatch(planningActions.setDocumentSnackBarStatus(true));
    } catch (error) {
      logger.error(GENERAL, 'i18n | Error while Downloading : ', error);
      dispatch(planningActions.setDocumentDownloadFailed(planningId, fileName));
    } finally {
      busyNames.delete(name);
    }
  };
}

/** Stores only whole percents: a download reports each of its many pieces. */
function showProgress(percentage: number): AppThunk {
  return (dispatch, getState) => {
    const whole = Math.trunc(percentage);
    if (whole !== getState().planning.downloadIconUpdateOnProgress)
      dispatch(planningActions.iconUpdateOnProgressAction(whole));
  };
}

async function showFile(path: string, type: string, dispatch: AppDispatch): Promise<void> {
  await openFile(path, type);
  if (platformKind() !== 'ios') return;
  // The viewer leaves the map beneath it blank, so the map is built anew.
  dispatch(planningActions.setRefreshMapView(false));
  setTimeout(() => dispatch(planningActions.setRefreshMapView(true)));
}

/** Opens the document that has just been fetched. Closes its notice first, since the viewer can stay open for long. */
export async function renderSnackBarNavigationFunction(
  filePath: string,
  fileType: string,
  dispatch: AppDispatch,
): Promise<void> {
  dispatch(planningActions.setDocumentSnackBarStatus(false));
  dispatch(planningActions.iconUpdateOnProgressAction(0));
  try {
    await showFile(filePath, fileType, dispatch);
  } catch (error) {
    logger.error(OTHER, 'Error | renderSnackBarNavigationFunction: ', error);
  }
}

/** For "Clear Storage": deletes all fetched documents. A failure is only logged. */
export async function deleteLocalDirectory(): Promise<void> {
  try {
    const wasThere = await deleteDownloadFolder();
    logger.info(GENERAL, 'deleteLocalDirectory | file exists: ', wasThere);
    if (wasThere) logger.info(GENERAL, 'deleteLocalDirectory | FILE DELETED');
  } catch (error) {
    logger.info(GENERAL, 'deleteLocalDirectory | err ', String(error));
  }
}

/** For "Clear Storage": deletes all keys of the key-value store, including the saved state. */
export const clearAsyncStorage = (): Promise<void> => keyValueStore.clear();
