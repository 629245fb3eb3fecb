import { userTokenClaims } from '@/core/constants/userTokenClaims';
import { settingActions } from '@/core/device/state/settingActions';
import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import type { AppThunk, RootState } from '@/core/store/storeTypes';
import { failureText } from '@/core/utils/failures';
import { documentsFolder } from '@/platform/files/files';
import { copyFile, deleteTree, fileExists, pathIn } from '@/platform/files/storedFiles';

const userIdOf = ({ auth }: RootState) =>
  String(auth.user?.[userTokenClaims.quillon] ?? auth.user?.sub ?? '');

function addressOf(fileName: string): string {
  const path = pathIn(documentsFolder, fileName);
  return path.startsWith('file://') ? path : `file://${path}`;
}

/** Shows the picture that this driver has chosen on this device before. */
export const showOwnPicture = (): AppThunk => (dispatch, getState) => {
  const userId = userIdOf(getState());
  if (!userId) return;
  const pictures = getState().setting.usersImageList ?? [];
  const uri = pictures.find((picture) => picture.userId === userId)?.uri;
  dispatch(settingActions.updateProfilePicture(uri, pictures));
};

/**
 * Copies the picture, and makes the copy that of the driver. Rejects if it cannot be copied, and then changes nothing.
 */
export const keepProfilePicture =
  (picture: string): AppThunk<Promise<void>> =>
  async (dispatch, getState) => {
    const userId = userIdOf(getState());
    let time = Date.now();
    while (await fileExists(addressOf(`${time}.jpg`))) time += 1;
    const uri = addressOf(`${time}.jpg`);
    await copyFile(picture, uri);
    // The driver may have been signed out meanwhile.
    await (userId === userIdOf(getState()) ? dispatch(replacePicture(uri)) : deletePicture(uri));
  };

export const removeProfilePicture = (): AppThunk<Promise<void>> => replacePicture(undefined);

function replacePicture(uri: string | undefined): AppThunk<Promise<void>> {
  return async (dispatch, getState) => {
    const userId = userIdOf(getState());
    const { profilePicture: former, usersImageList = [] } = getState().setting;
    const others = usersImageList.filter((picture) => picture.userId !== userId);
    dispatch(settingActions.updateProfilePicture(uri, uri ? [...others, { uri, userId }] : others));
    if (former) await deletePicture(former);
  };
}

const deletePicture = (uri: string) =>
  deleteTree(uri).catch((error: unknown) =>
    logger.warn(LogFeatures.UI, 'profilePicture | not deleted: ', failureText(error)),
  );
