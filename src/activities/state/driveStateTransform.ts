import type { SliceTransform } from '@/core/store/saving/loadSliceTransforms';
import type { DriveStateState } from './driveStateReducer';

/** The database holds where the driver has been. Of that only the last place is needed before it is read. */
export const driveStateTransform: SliceTransform<DriveStateState> = {
  save: ({ completeFrom: _, ...slice }) => ({ ...slice, lastLocations: slice.lastLocations.slice(-1) }),
  load: (stored) => stored as unknown as DriveStateState,
};
