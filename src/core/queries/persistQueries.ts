import { type DehydratedState, dehydrate, hydrate, type QueryClient } from '@tanstack/react-query';
import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import { keyValueStore } from '@/platform/storage/keyValueStore';
import { trustedTime } from './queryClient';

interface SavedQueries {
  /** Milliseconds since 1970. */
  savedAt: number;
  state: DehydratedState;
}

const key = 'queries';

/** Keeps the results of queries over a restart. */
export const asyncStoragePersistor = {
  async save(queries: SavedQueries): Promise<void> {
    await keyValueStore.setItem(key, JSON.stringify(queries));
  },

  async restore(): Promise<SavedQueries | undefined> {
    const text = await keyValueStore.getItem(key);
    return text ? (JSON.parse(text) as SavedQueries) : undefined;
  },

  async remove(): Promise<void> {
    await keyValueStore.removeItem(key);
  },
};

const saveDelay = 1000;

/**
 * Restores the results of the last run, except old ones, and from then on saves every change. Resolves once they are
 * restored, with the function that stops the saving.
 */
export async function persistQueries(client: QueryClient): Promise<() => void> {
  try {
    const saved = await asyncStoragePersistor.restore();
    if (saved && Date.now() - saved.savedAt < trustedTime) {
      hydrate(client, saved.state, { defaultOptions: { queries: { gcTime: trustedTime } } });
    }
  } catch (error) {
    logger.warn(LogFeatures.GENERAL, 'persistQueries | nothing restored: ', String(error));
  }

  let timer: ReturnType<typeof setTimeout> | undefined;
  let lastWrite = Promise.resolve();

  function save(): void {
    timer = undefined;
    const state = dehydrate(client, { shouldDehydrateMutation: () => false });
    lastWrite = lastWrite
      .then(() =>
        state.queries.length > 0
          ? asyncStoragePersistor.save({ savedAt: Date.now(), state })
          : asyncStoragePersistor.remove(),
      )
      .catch((error) => logger.warn(LogFeatures.GENERAL, 'persistQueries | not saved: ', String(error)));
  }

  const unsubscribe = client.getQueryCache().subscribe(({ type }) => {
    if (type !== 'added' && type !== 'removed' && type !== 'updated') return;
    if (client.getQueryCache().getAll().length > 0) {
      timer ??= setTimeout(save, saveDelay);
      return;
    }
    // A driver who signs out may close the app at once: what was cleared must not come back.
    clearTimeout(timer);
    save();
  });
  return () => {
    clearTimeout(timer);
    unsubscribe();
  };
}
