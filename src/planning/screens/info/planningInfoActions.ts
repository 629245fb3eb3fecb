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

/** Documents that are being opened or fetched: a second tap must not begin again. */
const busyNames = new Set<string>();

/** Opens what a row of the information stands for. A document is fetched first, when it is not stored yet. */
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
  } catch (error) {
    dispatch(planningActions.setShowModalPopUpFor(popupTypes.HYPERLINK_ERROR, true));
    logger.error(PLANNING, 'Info Action Helper | launch failed: ', error);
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
    // The signature of an address is no part of the document's name.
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
      // Else an earlier document that nobody has opened would be taken for this one.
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

/** Only whole percents are shown, and a download reports each of its many pieces. */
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
  // The viewer leaves the map beneath it blank, so that is built anew.
  dispatch(planningActions.setRefreshMapView(false));
  setTimeout(() => dispatch(planningActions.setRefreshMapView(true)));
}

/** Opens the document that has just been fetched. Its notice goes first: the viewer can stay open for long. */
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

/** For "Clear Storage": all documents that were fetched. A failure is only logged. */
export async function deleteLocalDirectory(): Promise<void> {
  try {
    const wasThere = await deleteDownloadFolder();
    logger.info(GENERAL, 'deleteLocalDirectory | file exists: ', wasThere);
    if (wasThere) logger.info(GENERAL, 'deleteLocalDirectory | FILE DELETED');
  } catch (error) {
    logger.info(GENERAL, 'deleteLocalDirectory | err ', String(error));
  }
}

/** For "Clear Storage": every key of the key-value store, the saved state among them. */
export const clearAsyncStorage = (): Promise<void> => keyValueStore.clear();
