import type { RootState } from './RootState';
import type { SliceTransform } from './SliceTransform';
import type { SavedSlice } from './savedSlices';

export type SliceTransforms = { readonly [Slice in SavedSlice]?: SliceTransform<RootState[Slice]> };

/** They know half of the app's classes, which a first start does without until there is something to save. */
export async function loadSliceTransforms(): Promise<SliceTransforms> {
  return (await import('./sliceTransforms')).sliceTransforms;
}
