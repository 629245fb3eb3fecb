import { LogFeatures } from '../../core/logging/LogFeatures';
import { logger } from '../../core/logging/logger';
import type { AppThunk } from '../../core/store/AppStore';
import { boundStore } from '../../core/store/boundStore';
import type { RootState } from '../../core/store/RootState';
import { DriveStateDB } from '../data/DriveStateDB';
import type { DriveStateResult } from '../data/DriveStateResult';
import { dummyVehicle } from '../data/dummyVehicle';
import type { LocationSample } from '../data/LocationSample';
import { driveStateActionTypes as types } from './driveStateActionTypes';
import type { DriveStateAction } from './driveStateReducer';

const noDatabase = 'The activities database is not open';

export const driveStateActions = {
  /** Keeps the change of the drive state. It counts also when its row cannot be written. */
  setDriveState:
    (driveState: DriveStateResult): AppThunk<Promise<void>> =>
    async (dispatch, getState) => {
      logger.info(LogFeatures.DRIVESTATE, 'DriveStateActions | setDriveState: ', driveState);
      const { auth, activityReducer } = getState();
      const vehicleId = Number(auth.vehicle?.id ?? dummyVehicle.id);
      try {
        if (!activityReducer.db) throw new Error(noDatabase);
        await DriveStateDB.insertDriveState(
          activityReducer.db,
          auth.user?.sub,
          vehicleId,
          undefined,
          driveState,
        );
      } catch (error) {
        logger.error(
          LogFeatures.DRIVESTATE,
          'DriveStateActions | Error while inserting drivestate - ',
          error,
        );
      }
      dispatch({ type: types.setDriveState, payload: { ...driveState } } satisfies DriveStateAction);
    },

  /** Reads from the database where the driver has been. */
  loadLocations: (): AppThunk<Promise<void>> => async (dispatch, getState) => {
    const locations = await readLocations(getState());
    dispatch({ type: types.setLastLocations, payload: { locations } } satisfies DriveStateAction);
  },

  /** The same list, with nothing changed by it. */
  async getLocationsFromDb(): Promise<LocationSample[]> {
    const state = boundStore()?.getState();
    return state ? readLocations(state) : [];
  },
};

async function readLocations({ auth, activityReducer }: RootState): Promise<LocationSample[]> {
  if (!activityReducer.db) throw new Error(noDatabase);
  return DriveStateDB.fetchLocations(activityReducer.db, auth.user?.sub);
}
