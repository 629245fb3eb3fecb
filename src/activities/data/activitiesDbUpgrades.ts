import type { SchemaDescription } from '@/core/database/sqlResultUtils';

const sampleColumns = `vehicleId INTEGER, speed REAL, time INTEGER, latitude REAL, longitude REAL, odometer REAL,
  altitude REAL, bearing REAL, userId TEXT`;

/**
 * Reports that the office has not got yet. Each stands here from the moment that its activity is stored until the
 * queue of requests holds it: that queue is another file, and the app may be ended between the two. Activities may be
 * deleted before that.
 */
const createOwedReports =
  'CREATE TABLE owedReports (id INTEGER PRIMARY KEY AUTOINCREMENT, userId TEXT, activity TEXT)';

/**
 * For each driver, the last link of a vehicle whose start of the shift is among the reports. The app may be ended
 * when it has saved the link and has not reported the start yet.
 */
const createShiftStarts = 'CREATE TABLE shiftStarts (userId TEXT PRIMARY KEY, linkTime INTEGER)';

/** A driver who has been active since he linked his vehicle began his shift before that. */
const fillShiftStarts = `INSERT INTO shiftStarts
  SELECT userId, MAX(startTime) FROM activities WHERE userId IS NOT NULL GROUP BY userId`;

/**
 * "activities.db": the driver's activities, their vehicles, and where the vehicle was. Times are milliseconds. A row id
 * never comes back, since a late answer of the backend may still name a row that is gone.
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
