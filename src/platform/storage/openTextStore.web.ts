import { browserStores } from './browserStores';
import type { TextStore } from './TextStore';

export function openTextStore(name: string): TextStore {
  const inTransaction = browserStores(`corvanta-${name}`, ['texts']);
  return {
    getItem: (key) => inTransaction<string | undefined>('readonly', ({ texts }) => texts.get(key)),
    async setItem(key, text) {
      await inTransaction('readwrite', ({ texts }) => texts.put(text, key));
    },
    removeItem: (key) => inTransaction('readwrite', ({ texts }) => texts.delete(key)),
    getAllKeys: async () => (await inTransaction('readonly', ({ texts }) => texts.getAllKeys())).map(String),
    clear: () => inTransaction('readwrite', ({ texts }) => texts.clear()),
  };
}
