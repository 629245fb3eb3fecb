import type { PlainRecord } from 'component-kit/utils/isPlainRecord';
import { LogFeatures } from '@/core/logging/LogFeatures';
import { makeRoom } from '@/core/logging/logFiles';
import { logger } from '@/core/logging/logger';
import { inShapeOf } from '@/core/utils/inShapeOf';
import { stateRestored } from '../rootReducer';
import type { AppStore, RootState } from '../storeTypes';
import type { SliceTransform } from './loadSliceTransforms';
import { loadSliceTransforms, type SliceTransforms } from './loadSliceTransforms';
import { migrate, stateVersion } from './migrations';
import type { SavedState } from './SavedState';
import { type SavedSlice, savedSlices } from './savedSlices';

export interface Persistor {
  /** Calls the listener when the saved state is back; returns what ends the subscription. */
  subscribe(listener: () => void): () => void;
  /** Resolves once every change so far is saved; rejects when some of it cannot be. */
  flush(): Promise<void>;
  /** Until the next call, saves of these slices write them as they are now. */
  hold(slices: readonly SavedSlice[]): void;
  /**
   * Ends the saving, so that the saved state can be removed. Resolves when no save is under way, with the function
   * that begins again and then saves everything anew.
   */
  stop(): Promise<() => void>;
}

/** Milliseconds over which changes are gathered into one save. */
const pause = 250;
/**
 * Milliseconds. The pause between two saves is as long as the last one took, up to this limit: the phone may have slept
 * in the middle of it.
 */
const longestPause = 5_000;
/** Milliseconds after which a store that did not answer is asked again. */
const pauseBeforeReading = 2_000;
/** Milliseconds after which slices that could not be saved are tried again. */
const pauseAfterFailure = 30_000;

/** Restores the saved state into the store and from then on saves what changes. */
export function createPersistor(store: AppStore, savedState: SavedState): Persistor {
  const listeners = new Set<() => void>();
  /** The slices as they stand in the saved state. */
  const saved: Partial<Record<SavedSlice, unknown>> = {};
  /** Slices that could not be saved, until they are tried again. */
  const waiting = new Set<SavedSlice>();
  let held: Partial<RootState> = {};
  /** The driver whose secrets the secure store holds. */
  let driver: string | undefined;
  let timer: ReturnType<typeof setTimeout> | undefined;
  let lastDuration = 0;
  let isTidy = false;
  let isStopped = false;
  let transforms: SliceTransforms = {};
  /** First the restoring, then one save after the other. */
  let work = restore().catch((error: unknown) => {
    logger.error(LogFeatures.GENERAL, 'persistor | after restoring: ', String(error));
  });

  async function restore(): Promise<void> {
    const { version = -1, slices } = await readSavedState();
    if (Object.keys(slices).length > 0) transforms = await loadSliceTransforms();
    const restored: Partial<Record<SavedSlice, unknown>> = {};
    for (const [slice, fields] of Object.entries(migrate(slices, version)) as [SavedSlice, PlainRecord][]) {
      try {
        const whole = transformOf(slice)?.load(fields) ?? fields;
        // The workflows are checked by their own transform.
        restored[slice] =
          slice === 'questionPath' ? whole : inShapeOf<unknown>(store.getState()[slice], whole);
      } catch (error) {
        await savedState.setAside(slice, error);
      }
    }
    // After a migration every slice is written in its new form.
    if (version >= stateVersion) Object.assign(saved, restored);
    store.dispatch({ type: stateRestored, payload: restored });
    driver = driverOf(store.getState());
    logger.info(LogFeatures.GENERAL, 'Rehydration finished');
    store.subscribe(scheduleSave);
    scheduleSave();
    for (const listener of [...listeners]) listener();
  }

  /** Runs once, before the first save: the start of the app has no time for it. */
  async function tidyUp(): Promise<void> {
    if (isTidy) return;
    isTidy = true;
    await savedState.removeForgotten().catch((error: unknown) => {
      logger.warn(LogFeatures.GENERAL, 'persistor | not tidied up: ', String(error));
    });
  }

  /** Tries for as long as it takes: an app that started without the saved state would soon overwrite it. */
  async function readSavedState(): ReturnType<SavedState['read']> {
    for (let attempt = 1; ; attempt++) {
      try {
        return await savedState.read();
      } catch (error) {
        if (attempt === 1) {
          logger.error(LogFeatures.GENERAL, 'persistor | waiting for the saved state: ', String(error));
        }
        await new Promise((resolve) => setTimeout(resolve, pauseBeforeReading));
      }
    }
  }

  function stateToSave(): RootState {
    return { ...store.getState(), ...held };
  }

  function changedSlices(): SavedSlice[] {
    const state = stateToSave();
    return savedSlices.filter((slice) => state[slice] !== saved[slice]);
  }

  function scheduleSave(): void {
    if (isStopped || timer || changedSlices().every((slice) => waiting.has(slice))) return;
    timer = setTimeout(
      () => {
        timer = undefined;
        // A failure is logged, and the save is tried again.
        inTurn(() => save((slice) => !waiting.has(slice))).catch(() => undefined);
      },
      Math.min(Math.max(pause, lastDuration), longestPause),
    );
  }

  function inTurn(task: () => Promise<void>): Promise<void> {
    const result = work.then(task);
    work = result.catch(() => undefined);
    return result;
  }

  async function save(isDue = (_slice: SavedSlice) => true): Promise<void> {
    if (isStopped || !changedSlices().some(isDue)) return;
    transforms = await loadSliceTransforms();
    await tidyUp();
    // All slices are taken at the same moment, so that those which changed together are saved together.
    const state = stateToSave();
    const slices = changedSlices().filter(isDue);
    if (driverOf(state) !== driver) savedState.giveUpUnreadSecrets();
    driver = driverOf(state);
    const start = Date.now();
    const failed = await savedState
      .write(slices, (slice) => transformOf(slice)?.save(state[slice]) ?? state[slice])
      .catch((error: unknown) => new Map(slices.map((slice) => [slice, error])));
    lastDuration = Date.now() - start;
    for (const slice of slices) {
      if (failed.has(slice)) waiting.add(slice);
      else saved[slice] = state[slice];
    }
    if (failed.size > 0) reportFailure(failed);
  }

  function reportFailure(failed: ReadonlyMap<SavedSlice, unknown>): never {
    const [reason] = failed.values();
    const message = `persistor | not saved, next try in ${pauseAfterFailure / 1000} s: ${[...failed.keys()]}: ${reason}`;
    logger.error(LogFeatures.GENERAL, message);
    void makeRoom(reason);
    setTimeout(() => {
      waiting.clear();
      scheduleSave();
    }, pauseAfterFailure);
    throw new Error(message, { cause: reason });
  }

  function transformOf<Slice extends SavedSlice>(slice: Slice): SliceTransform<RootState[Slice]> | undefined {
    return transforms[slice] as SliceTransform<RootState[Slice]> | undefined;
  }

  return {
    subscribe(listener) {
      listeners.add(listener);
      return () => listeners.delete(listener);
    },
    flush: () => inTurn(() => save()),
    async stop() {
      isStopped = true;
      await work;
      savedState.forget();
      for (const slice of savedSlices) delete saved[slice];
      return () => {
        isStopped = false;
        scheduleSave();
      };
    },
    hold(slices) {
      const state = store.getState();
      held = Object.fromEntries(slices.map((slice) => [slice, state[slice]]));
    },
  };
}

const driverOf = ({ auth }: RootState) => auth.user?.sub;
