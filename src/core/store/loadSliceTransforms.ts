import { loadPatiently } from '../utils/loadPatiently';
import type { RootState } from './RootState';
import type { SliceTransform } from './SliceTransform';
import type { SavedSlice } from './savedSlices';

export type SliceTransforms = { readonly [Slice in SavedSlice]?: SliceTransform<RootState[Slice]> };

/** They know half of the app's classes, which only a saved state needs. */
export async function loadSliceTransforms(): Promise<SliceTransforms> {
  return (await loadPatiently(() => import('./sliceTransforms'))).sliceTransforms;
}
