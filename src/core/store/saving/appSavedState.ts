import { keyValueStore } from '@/platform/storage/keyValueStore';
import { getSecret, removeSecret, setSecret } from '@/platform/storage/secureStore';
import { SavedState } from './SavedState';

/** What the app's one store is restored from. */
export const appSavedState = new SavedState(keyValueStore, { getSecret, setSecret, removeSecret });
