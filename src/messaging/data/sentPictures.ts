/** The pictures of the driver's messages, which only this device can show. */
import { keepFile } from '@/core/capture/keepFile';
import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import { newUuid } from '@/core/utils/uuid';
import { documentsFolder } from '@/platform/files/files';
import { deleteTree, listNames, pathIn } from '@/platform/files/storedFiles';
import { getMessagingDb } from '../state/messagingDbActionThunks';
import { messagingDbHelper } from './messagingDbHelper';

const folder = pathIn(documentsFolder, 'textmessages');

/**
 * Copies the pictures to a lasting place, and deletes unused copies. Resolves with the new addresses. A picture that
 * cannot be copied keeps its old one.
 */
export async function keepPictures(uris: readonly string[]): Promise<string[]> {
  const log = (error: unknown) => logger.error(LogFeatures.MESSAGING, 'keepPictures | exception ', error);
  if (uris.length > 0) await dropUnused().catch(log);
  return Promise.all(
    uris.map((uri) =>
      keepFile(uri, folder, `${newUuid()}.jpg`).catch((error: unknown) => {
        log(error);
        return uri;
      }),
    ),
  );
}

/** Deletes the pictures whose messages are gone. */
async function dropUnused(): Promise<void> {
  const names = await listNames(folder);
  if (names.length === 0) return;
  const used = await messagingDbHelper.getPictures(await getMessagingDb());
  const unused = names.filter((name) => !used.some((uri) => uri.endsWith(`/${name}`)));
  await Promise.all(unused.map((name) => deleteTree(pathIn(folder, name))));
}
