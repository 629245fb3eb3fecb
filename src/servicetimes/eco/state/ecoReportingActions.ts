import type { DbHelper } from '@/core/database/DbHelper';
import type { EcoRank, EcoTripScore } from '../data/ecoRecords';
import type { KPIEntry } from '../data/tripFigures';

export const ecoReportingActionTypes = {
  updateEcoTabNavigationIndex: 'UPDATE_Eco_TAB_NAVIGATION_INDEX',
  setScoreDetails: 'SET_SCORE_DETAILS',
  setScoreList: 'SET_SCORE_LIST',
  setEcoFilter: 'SET_ECO_FILTER',
  setFilterTitle: 'SET_FILTER_TITLE',
  setRank: 'SET_RANK',
  setClearData: 'SET_CLEAR_DATA',
  setCustomDate: 'SET_CUSTOM_DATE',
  setErrorMessage: 'SET_ERROR_MESSAGE',
  setShowCalender: 'SET_SHOW_CALENDER',
  setRankFilter: 'SET_RANK_FILTER',
  setLoading: 'SET_LOADING',
  ecoDb: 'ECO_DB',
} as const;

const types = ecoReportingActionTypes;

export const ecoReportingActions = {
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
  /** The indicator whose sheet is open. */
  setFilterTitle: (entry: KPIEntry) => ({ type: types.setFilterTitle, payload: entry }),
  setCustomDate: (label: string) => ({ type: types.setCustomDate, payload: label }),
  setErrorMessage: (hasFailed: boolean) => ({ type: types.setErrorMessage, payload: hasFailed }),
  setShowCalender: (isShown: boolean) => ({ type: types.setShowCalender, payload: isShown }),
};

export type EcoReportingAction =
  | ReturnType<(typeof ecoReportingActions)[keyof typeof ecoReportingActions]>
  | { type: typeof types.ecoDb; payload: { db?: DbHelper } };
