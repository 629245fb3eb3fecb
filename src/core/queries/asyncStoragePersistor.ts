/*
 * Stores one snapshot of query results as JSON under a single key, so each save replaces the one
 * before.
 */
import type { DehydratedState } from '@tanstack/react-query';
import { keyValueStore } from '../../platform/keyValueStore';

export interface SavedQueries {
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
    // Nothing stored gives undefined, while text that is not JSON rejects and is left to the
    // caller.
    return text ? (JSON.parse(text) as SavedQueries) : undefined;
  },

  async remove(): Promise<void> {
    await keyValueStore.removeItem(key);
  },
};
