import type { DbHelper } from '@/core/database/DbHelper';
import type { AppThunk } from '@/core/store/storeTypes';
import { EcoDbHelper } from '../data/EcoDbHelper';
import type { EcoRank, EcoTripScore } from '../data/ecoRecords';
import type { KPIEntry } from '../data/tripFigures';
import { ecoReportingActionTypes as types } from './ecoReportingActionTypes';

const plainCreators = {
  updateEcoSelectedTab: (index: number) => ({ type: types.updateEcoTabNavigationIndex, payload: index }),
  setScoreDetails: (trip: EcoTripScore) => ({ type: types.setScoreDetails, payload: trip }),
  /** Adds a page to the list of the tab on view. */
  setScoreList: (list: EcoTripScore[], nextCursor?: string) => ({
    type: types.setScoreList,
    payload: { list, nextCursor },
  }),
  setLoading: (isLoading: boolean) => ({ type: types.setLoading, payload: isLoading }),
  /** Replaces the list of the tab on view. */
  setClearData: (list: EcoTripScore[]) => ({ type: types.setClearData, payload: list }),
  setRank: (rank?: EcoRank) => ({ type: types.setRank, payload: rank }),
  setEcoFilterIndex: (index: number) => ({ type: types.setEcoFilter, payload: index }),
  setRankFilter: (index: number) => ({ type: types.setRankFilter, payload: index }),
  /** Sets the indicator whose details are open. */
  setFilterTitle: (entry: KPIEntry) => ({ type: types.setFilterTitle, payload: entry }),
  setCustomDate: (label: string) => ({ type: types.setCustomDate, payload: label }),
  setErrorMessage: (hasFailed: boolean) => ({ type: types.setErrorMessage, payload: hasFailed }),
  setShowCalender: (isShown: boolean) => ({ type: types.setShowCalender, payload: isShown }),
};

export type EcoReportingAction =
  | ReturnType<(typeof plainCreators)[keyof typeof plainCreators]>
  | { type: typeof types.ecoDb; payload: { db?: DbHelper } };

export const ecoReportingActions = {
  ...plainCreators,
  initEcoDb: (): AppThunk<Promise<DbHelper | undefined>> => async (dispatch) => {
    const db = await EcoDbHelper.initiateEcoDataBase();
    dispatch({ type: types.ecoDb, payload: { db } });
    return db;
  },
};
