import { MILLISECONDS_IN_DAY } from '@/core/activity/ActivityDateRange';
import { trackingConstants } from '@/core/constants/trackingConstants';
import type { DbHelper } from '@/core/database/DbHelper';
import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import { store } from '@/core/store/store';
import type { AppThunk, RootState } from '@/core/store/storeTypes';
import { failureText } from '@/core/utils/failures';
import { getDistance } from '@/core/utils/getDistance';
import { dummyVehicle } from '../data/activityKinds';
import { DriveStateDB } from '../data/DriveStateDB';
import type { DriveStateResult, LocationSample } from '../data/LocationSample';
import { locationActions } from '../drivestate/locationActions';
import { type DriveStateAction, driveStateActionTypes as types } from './driveStateReducer';

const { DRIVING, MAX_SPEED, ROLLING, STOPPING } = trackingConstants;
/** Metres. */
const smallestStep = 30;

export const driveStateActions = {
  /** Keeps the change of the drive state. It counts also when its row cannot be written. */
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
          await DriveStateDB.insertLocation(openDb(state), state.auth.user?.sub, vehicleIdOf(state), sample);
        } catch (error) {
          logger.error(
            LogFeatures.DRIVESTATE,
            'DriveStateActions | Error while inserting location - ',
            failureText(error),
          );
        }
        dispatch(locationActions.setLocation(sample));
      }
      // The very same record and no copy: the drive state and the odometer are added to it in a moment.
      const payload = { location: sample, savePositionInHistory };
      dispatch({ type: types.setLocation, payload } satisfies DriveStateAction);
    },

  /** Reads from the database where the driver has been. */
  loadLocations: (): AppThunk<Promise<void>> => async (dispatch, getState) => {
    const locations = await readLocations(getState());
    dispatch({ type: types.setLastLocations, payload: { locations } } satisfies DriveStateAction);
  },

  /** The same list, with nothing changed by it. */
  getLocationsFromDb: (): Promise<LocationSample[]> => readLocations(store.getState()),
};

/** When the tables were last freed of what no map shows. */
let lastClearance = 0;

async function readLocations(state: RootState): Promise<LocationSample[]> {
  const db = openDb(state);
  if (Date.now() - lastClearance > MILLISECONDS_IN_DAY) {
    lastClearance = Date.now();
    await DriveStateDB.removeOld(db).catch((error: unknown) =>
      logger.warn(LogFeatures.DRIVESTATE, 'DriveStateActions | Old positions stay: ', failureText(error)),
    );
  }
  return DriveStateDB.fetchLocations(db, state.auth.user?.sub);
}

function openDb({ activityReducer }: RootState): DbHelper {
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
