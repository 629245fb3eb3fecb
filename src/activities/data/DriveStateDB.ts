import { MILLISECONDS_IN_DAY } from '@/core/activity/ActivityDateRange';
import type { DbHelper } from '@/core/database/DbHelper';
import { getArrayForRows } from '@/core/database/sqlResultUtils';
import type { SqlResultSet } from '@/platform/storage/sql';
import type { DriveStateResult, LocationSample } from './LocationSample';

/** The maps show 30 days at most, up to the end of the last one. */
const daysKept = 31;
/** Milliseconds. Of positions older than a day, one in this time is enough to draw the road. */
const pauseOfOldPositions = 30_000;

/** Reads and writes the tables of drive states and positions. */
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

  insertLocation(
    db: DbHelper,
    userId: string | undefined,
    vehicleId: number,
    sample: LocationSample,
  ): Promise<SqlResultSet> {
    const { time, speed, latitude, longitude, odometer, altitude, bearing } = sample;
    const row = { vehicleId, time, speed, latitude, longitude, odometer, altitude, bearing, userId };
    return db.insertRows('locations', Object.keys(row), Object.values(row));
  },

  /** Deletes the positions that no map needs, so that loading stays quick. */
  async removeOld(db: DbHelper, now = Date.now()): Promise<void> {
    const oldest = now - daysKept * MILLISECONDS_IN_DAY;
    await db.executeQuery('DELETE FROM driveState WHERE time < ?', [oldest]);
    await db.executeQuery('DELETE FROM locations WHERE time < ?', [oldest]);
    const yesterday = now - MILLISECONDS_IN_DAY;
    await db.executeQuery(
      `DELETE FROM locations WHERE time < ? AND id NOT IN (
        SELECT MIN(id) FROM locations WHERE time < ? GROUP BY userId, CAST(time / ${pauseOfOldPositions} AS INTEGER))`,
      [yesterday, yesterday],
    );
  },

  /** The driver's positions from `since` on, oldest first. The last position is always among them. */
  async fetchLocations(db: DbHelper, userId: string | undefined, since = 0): Promise<LocationSample[]> {
    const sql = `SELECT * FROM locations WHERE userId = ?
      AND (time >= ? OR id = (SELECT MAX(id) FROM locations WHERE userId = ?)) ORDER BY id`;
    const rows = getArrayForRows<Record<string, unknown>>(
      await db.executeQuery(sql, [userId, since, userId]),
    );
    return rows.map(
      (row) =>
        Object.fromEntries(
          Object.entries(row).filter(([, value]) => value !== null),
        ) as unknown as LocationSample,
    );
  },
};
