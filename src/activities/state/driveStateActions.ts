import { MILLISECONDS_IN_DAY } from '@/core/activity/ActivityDateRange';
import { trackingConstants } from '@/core/constants/trackingConstants';
import type { DbHelper } from '@/core/database/DbHelper';
import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import { store } from '@/core/store/store';
import type { AppThunk, RootState } from '@/core/store/storeTypes';
import { failureText } from '@/core/utils/failures';
import { getDistance } from '@/core/utils/getDistance';
import { takeTurns } from '@/core/utils/promises';
import { dummyVehicle } from '../data/activityKinds';
import { DriveStateDB } from '../data/DriveStateDB';
import type { DriveStateResult, LocationSample } from '../data/LocationSample';
import { locationActions } from '../drivestate/locationActions';
import { type DriveStateAction, driveStateActionTypes as types } from './driveStateReducer';

const { DRIVING, MAX_SPEED, ROLLING, STOPPING } = trackingConstants;
/** Metres. */
const smallestStep = 30;

const inReadingTurn = takeTurns();

export const driveStateActions = {
  /** Keeps the change of the drive state. The change counts also when its row cannot be written. */
  setDriveState:
    (driveState: DriveStateResult): AppThunk<Promise<void>> =>
    async (dispatch, getState) => {
      logger.info(LogFeatures.DRIVESTATE, 'DriveStateActions | setDriveState: ', driveState);
      const state = getState();
      const { sub } = state.auth.user ?? {};
      try {
        await DriveStateDB.insertDriveState(openDb(state), sub, vehicleIdOf(state), undefined, driveState);
      } catch (error) {
        logger.error(
          LogFeatures.DRIVESTATE,
          'DriveStateActions | Error while inserting drivestate - ',
          error,
        );
      }
      dispatch({ type: types.setDriveState, payload: { ...driveState } } satisfies DriveStateAction);
    },

  /** Takes in where the vehicle is. The history keeps only positions that say something new. */
  insertLocation:
    (sample: LocationSample): AppThunk<Promise<void>> =>
    async (dispatch, getState) => {
      const state = getState();
      const savePositionInHistory = isWorthKeeping(sample, state.driveState.lastLocations.at(-1));
      logger.debug(
        LogFeatures.DRIVESTATE,
        'DriveStateActions | savePositionInHistory: ',
        savePositionInHistory,
      );
      if (savePositionInHistory) {
        try {
          const db = openDb(state);
          await DriveStateDB.insertLocation(db, state.auth.user?.sub, vehicleIdOf(state), sample);
          clearDaily(db);
        } catch (error) {
          logger.error(
            LogFeatures.DRIVESTATE,
            'DriveStateActions | Error while inserting location - ',
            failureText(error),
          );
        }
        dispatch(locationActions.setLocation(sample));
      }
      // The payload holds the sample itself and no copy: the drive state and the odometer are added to it in a
      // moment.
      const payload = { location: sample, savePositionInHistory };
      dispatch({ type: types.setLocation, payload } satisfies DriveStateAction);
    },

  /**
   * Reads from the database where the driver has been, if need be only since then, and always where he was last. What
   * the state holds is not read again.
   */
  loadLocations:
    (since = new Date(0)): AppThunk<Promise<void>> =>
    (dispatch, getState) => {
      const driver = getState().auth.user?.sub;
      return inReadingTurn(async () => {
        const { driveState, ...state } = getState();
        const { completeFrom = Number.POSITIVE_INFINITY } = driveState;
        if (completeFrom <= Number(since)) return;
        const stored = await DriveStateDB.fetchLocations(openDb(state), driver, Number(since));
        // The next driver's map must not show the positions of this one.
        if (getState().auth.user?.sub !== driver) return;
        // More positions may have come meanwhile.
        const newest = stored.at(-1)?.time ?? 0;
        const added = getState().driveState.lastLocations.filter(({ time }) => time > newest);
        const payload = { locations: [...stored, ...added], completeFrom: Number(since) };
        dispatch({ type: types.setLastLocations, payload } satisfies DriveStateAction);
      });
    },

  /** All that the database holds, with nothing changed by it. */
  async getLocationsFromDb(): Promise<LocationSample[]> {
    const state = store.getState();
    return DriveStateDB.fetchLocations(openDb(state), state.auth.user?.sub);
  },
};

/** When the tables were last freed of what no map shows. */
let lastClearance = 0;

function clearDaily(db: DbHelper): void {
  if (Date.now() - lastClearance < MILLISECONDS_IN_DAY) return;
  lastClearance = Date.now();
  DriveStateDB.removeOld(db).catch((error: unknown) =>
    logger.warn(LogFeatures.DRIVESTATE, 'DriveStateActions | Old positions stay: ', failureText(error)),
  );
}

function openDb({ activityReducer }: Pick<RootState, 'activityReducer'>): DbHelper {
  if (!activityReducer.db) throw new Error('The activities database is not open');
  return activityReducer.db;
}

const vehicleIdOf = ({ auth }: RootState) => Number(auth.vehicle?.id ?? dummyVehicle.id);

/** Whether the line on the map and the office need this position after the last one that was kept. */
function isWorthKeeping(sample: LocationSample, last: LocationSample | undefined): boolean {
  return (
    !last ||
    sample.driveState === DRIVING ||
    sample.driveState === ROLLING ||
    getDistance(sample, last) > smallestStep ||
    isMoving(sample) !== isMoving(last)
  );
}

/** A rolling vehicle has not shown yet that it drives. */
function isMoving({ driveState, speed }: LocationSample): boolean {
  if (driveState) return driveState === DRIVING || driveState === STOPPING;
  return speed > MAX_SPEED;
}
