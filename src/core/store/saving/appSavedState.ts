import { getUniqueId } from '@/platform/crypto/uniqueId';
import { platformKind } from '@/platform/device/platformKind';
import { clearDocuments } from '@/platform/files/clearDocuments';
import { keyValueStore } from '@/platform/storage/keyValueStore';
import { preferencesStore } from '@/platform/storage/preferencesStore';
import * as secrets from '@/platform/storage/secureStore';
import { dropForeignData } from './dropForeignData';
import { SavedState } from './SavedState';

const markGroup = 'installation';

async function prepare(): Promise<void> {
  if (platformKind() !== 'ios') return;
  await dropForeignData({
    readMark: () => preferencesStore.getData('mark', markGroup),
    writeMark: (mark) => preferencesStore.setData('mark', mark, markGroup),
    secrets,
    hasData: async () => (await keyValueStore.getAllKeys()).some((key) => key.startsWith('root')),
    async clearData() {
      await clearDocuments();
      await keyValueStore.clear();
    },
    newMark: getUniqueId,
  });
}

/** The saved state from which the app's store is restored. */
export const appSavedState = new SavedState(keyValueStore, secrets, prepare);
