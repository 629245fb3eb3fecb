import { activityReducerTransform } from '../../activities/state/activityReducerTransform';
import { planningTransform } from '../../questionpath/persistence/planningTransform';
import { questionPathTransform } from '../../questionpath/persistence/questionPathTransform';
import { configPersistTransform } from '../configuration/state/configPersistTransform';
import type { RootState } from './RootState';
import type { SliceTransform } from './SliceTransform';
import type { SavedSlice } from './savedSlices';

/**
 * Slices that JSON alone does not bring back as they were. A subsystem keeps its transform beside its slice and
 * names it here; every other slice is saved and restored as it is.
 */
export const sliceTransforms: { readonly [Slice in SavedSlice]?: SliceTransform<RootState[Slice]> } = {
  activityReducer: activityReducerTransform,
  questionPath: questionPathTransform,
  planning: planningTransform,
  config: configPersistTransform,
};
