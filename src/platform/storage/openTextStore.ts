import { SQLiteStorage } from 'expo-sqlite/kv-store';
import type { TextStore } from './TextStore';

/** SQLite, because the usual key-value store of Android refuses texts above 2 MB, and the saved state can be larger. */
export function openTextStore(name: string): TextStore {
  const storage = new SQLiteStorage(name);
  return {
    getItem: async (key) => (await storage.getItemAsync(key)) ?? undefined,
    setItem: (key, text) => storage.setItemAsync(key, text),
    async removeItem(key) {
      await storage.removeItemAsync(key);
    },
    getAllKeys: () => storage.getAllKeysAsync(),
    async clear() {
      await storage.clearAsync();
    },
  };
}
