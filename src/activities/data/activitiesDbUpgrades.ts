import type { SchemaDescription } from '@/core/database/sqlResultUtils';

const sampleColumns = `vehicleId INTEGER, speed REAL, time INTEGER, latitude REAL, longitude REAL, odometer REAL,
  altitude REAL, bearing REAL, userId TEXT`;

/**
 * Reports that the queue of requests does not hold yet. Each is stored together with its activity, since the queue is
 * another file, and the app may be ended between the two writes. The activity itself may be deleted earlier.
 */
const createOwedReports =
  'CREATE TABLE owedReports (id INTEGER PRIMARY KEY AUTOINCREMENT, userId TEXT, activity TEXT)';

/**
 * For each driver, the last link of a vehicle for which the start of the shift is reported or owed. The app may be
 * ended after it has saved a link and before it has noted that start.
 */
const createShiftStarts = 'CREATE TABLE shiftStarts (userId TEXT PRIMARY KEY, linkTime INTEGER)';

/** For drivers with activities: the earlier version has reported the start of their shift already. */
const fillShiftStarts = `INSERT INTO shiftStarts
  SELECT userId, MAX(startTime) FROM activities WHERE userId IS NOT NULL GROUP BY userId`;

/**
 * "activities.db": the driver's activities, their vehicles, and where the vehicle was. Times are in milliseconds. Row
 * ids are never used again, since a late answer of the backend may still name a deleted row.
 */
export const activitiesDbUpgrades: SchemaDescription = {
  version: 3,
  upgrades: {
    to_v2: [createOwedReports],
    to_v3: [createShiftStarts, fillShiftStarts],
    to_latest_version: [
      `CREATE TABLE activities (id INTEGER PRIMARY KEY AUTOINCREMENT, serverId INTEGER, actionId INTEGER,
        vehicleId INTEGER, name TEXT, startTime INTEGER, endTime INTEGER, latitude REAL, longitude REAL,
        location TEXT, userId TEXT, odoMeter REAL)`,
      'CREATE TABLE vehicles (vehicleId INTEGER PRIMARY KEY, vehicleCode TEXT, licensePlate TEXT)',
      `CREATE TABLE driveState (id INTEGER PRIMARY KEY AUTOINCREMENT, state TEXT, activityId INTEGER,
        ${sampleColumns})`,
      `CREATE TABLE locations (id INTEGER PRIMARY KEY AUTOINCREMENT, ${sampleColumns})`,
      'CREATE INDEX ActivitiesByUser ON activities (userId, endTime)',
      'CREATE INDEX LocationsByUser ON locations (userId, id)',
      createOwedReports,
      createShiftStarts,
    ],
  },
};
