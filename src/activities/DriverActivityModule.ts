import { notBuilt } from '../core/notBuilt';
import type { DriveStateResult } from './data/DriveStateResult';

/** Turns changes of the drive state into the driver's activities. */
export const DriverActivityModule = {
  /** Resolves when everything that waited has been handled. Never rejects. */
  setDriveState: async (_driveState: DriveStateResult): Promise<void> => notBuilt('DriverActivityModule'),
};
