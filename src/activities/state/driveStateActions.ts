import { MILLISECONDS_IN_DAY } from '@/core/activity/ActivityDateRange';
import { trackingConstants } from '@/core/constants/trackingConstants';
import type { DbHelper } from '@/core/database/DbHelper';
import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import { hasLostVehicle } from '@/core/store/placeToReport';
import { store } from '@/core/store/store';
import type { AppThunk, RootState } from '@/core/store/storeTypes';
import { failureText } from '@/core/utils/failures';
import { getDistance } from '@/core/utils/getDistance';
import { takeTurns } from '@/core/utils/promises';
import { dummyVehicle } from '../data/activityKinds';
import { DriveStateDB } from '../data/DriveStateDB';
import type { DriveStateResult, LocationSample } from '../data/LocationSample';
import { locationActions } from '../drivestate/locationActions';
import { toLoggedState } from '../drivestate/loggedPlaces';
import type { PhoneClock } from '../drivestate/phoneClock';
import { type DriveStateAction, driveStateActionTypes as types } from './driveStateReducer';

const { DRIVING, MAX_SPEED, ROLLING, STOPPING } = trackingConstants;
/** Metres. */
const smallestStep = 30;

const inReadingTurn = takeTurns();

export const driveStateActions = {
  /** Stores a change of the drive state. The change counts even if its row cannot be written. */
  setDriveState:
    (driveState: DriveStateResult): AppThunk<Promise<void>> =>
    async (dispatch, getState) => {
      logger.info(LogFeatures.DRIVESTATE, 'DriveStateActions | setDriveState: ', toLoggedState(driveState));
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

  /** Gives the last positions the time that the phone's clock would have shown then, as it goes now. */
  changeClock: (clock: PhoneClock, forward: number): DriveStateAction => ({
    type: types.clockChanged,
    payload: { clock, forward },
  }),

  /** Sets the vehicle's position. Only positions with news are stored and reported, and none of a lost vehicle. */
  insertLocation:
    (sample: LocationSample): AppThunk<Promise<void>> =>
    async (dispatch, getState) => {
      const state = getState();
      // The last one that is kept also becomes the place of the first activity on the driver's next vehicle.
      const savePositionInHistory =
        !hasLostVehicle(state) && isWorthKeeping(sample, state.driveState.lastLocations.at(-1));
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
      // The sample itself and no copy: `DriveStateModule` adds the drive state and the odometer to it afterwards.
      const payload = { location: sample, savePositionInHistory };
      dispatch({ type: types.setLocation, payload } satisfies DriveStateAction);
    },

  /**
   * Reads the driver's positions from the database: those from `since` on, and always the last one. Reads nothing if
   * the state has them already.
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

  /** All positions of the driver in the database. Leaves the state as it is. */
  async getLocationsFromDb(): Promise<LocationSample[]> {
    const state = store.getState();
    return DriveStateDB.fetchLocations(openDb(state), state.auth.user?.sub);
  },
};

/** When old positions were last deleted. */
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

/** A rolling vehicle does not count as moving yet. */
function isMoving({ driveState, speed }: LocationSample): boolean {
  if (driveState) return driveState === DRIVING || driveState === STOPPING;
  return speed > MAX_SPEED;
}
