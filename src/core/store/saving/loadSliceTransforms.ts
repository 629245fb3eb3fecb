import type { PlainRecord } from 'component-kit/utils/isPlainRecord';
import { loadPatiently } from '@/core/utils/loadPatiently';
import type { RootState } from '../storeTypes';
import type { SavedSlice } from './savedSlices';

/** Converts a slice for the saved state and back. */
export interface SliceTransform<Slice> {
  /** The slice as data that JSON can hold. */
  save(slice: Slice): object;
  /** The slice from its parsed JSON. An error leaves the slice at its start state. */
  load(stored: PlainRecord): Slice;
  /**
   * Large fields of the saved form by their path, such as "forms.pages", each with the number of list members that
   * share a row. A row is written only when it holds a member that was not there before, so `save` must give the
   * same object for what has not changed, and nobody may change a member in place.
   */
  largeFields?: Readonly<Record<string, number>>;
}

export type SliceTransforms = { readonly [Slice in SavedSlice]?: SliceTransform<RootState[Slice]> };

/** The transforms import half of the app's classes, so they are loaded only when there is a saved state. */
export async function loadSliceTransforms(): Promise<SliceTransforms> {
  return (await loadPatiently(() => import('./sliceTransforms'))).sliceTransforms;
}
