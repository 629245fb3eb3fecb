import type { SliceTransform } from '@/core/store/saving/loadSliceTransforms';
import type { DriveStateState } from './driveStateReducer';

/** Saves only the last position. The database has all others. */
export const driveStateTransform: SliceTransform<DriveStateState> = {
  save: ({ completeFrom: _, ...slice }) => ({ ...slice, lastLocations: slice.lastLocations.slice(-1) }),
  load: (stored) => stored as unknown as DriveStateState,
};
