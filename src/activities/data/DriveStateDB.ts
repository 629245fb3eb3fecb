import type { DbHelper } from '../../core/database/DbHelper';
import { getArrayForRows } from '../../core/database/sqlResultUtils';
import type { SqlResultSet } from '../../platform/sql';
import type { DriveStateResult } from './DriveStateResult';
import type { LocationSample } from './LocationSample';

/** What the app does with the tables of drive states and positions. */
export const DriveStateDB = {
  insertDriveState(
    db: DbHelper,
    userId: string | undefined,
    vehicleId: number,
    activityId: number | undefined,
    { state, location }: DriveStateResult,
  ): Promise<SqlResultSet> {
    const row = {
      vehicleId,
      state,
      speed: location?.speed ?? 0,
      time: location?.time ?? 0,
      latitude: location?.latitude ?? 0,
      longitude: location?.longitude ?? 0,
      odometer: location?.odometer ?? 0,
      altitude: location?.altitude ?? 0,
      bearing: location?.bearing ?? 0,
      userId,
      activityId,
    };
    return db.insertRows('driveState', Object.keys(row), Object.values(row));
  },

  /** Oldest first. */
  async fetchLocations(db: DbHelper, userId: string | undefined): Promise<LocationSample[]> {
    const rows = getArrayForRows<Record<string, unknown>>(
      await db.executeQuery('SELECT * FROM locations WHERE userId = ? ORDER BY id', [userId]),
    );
    return rows.map(
      (row) =>
        Object.fromEntries(
          Object.entries(row).filter(([, value]) => value !== null),
        ) as unknown as LocationSample,
    );
  },
};
