import type { UnknownAction } from 'redux';
import { EcoTabIndexByName } from '@/core/configuration/state/serviceTimesTabEnums';
import type { DbHelper } from '@/core/database/DbHelper';
import { auth0ActionTypes } from '@/signin/state/authActions';
import type { EcoRank, EcoTripScore } from '../data/ecoRecords';
import type { EcoRequest } from '../data/ecoSender';
import type { KPIEntry } from '../data/tripFigures';
import type { EcoReportingAction } from './ecoReportingActions';
import { ecoReportingActionTypes as types } from './ecoReportingActionTypes';

export interface EcoReportingState {
  activeEcoTabIndex: number;
  /** The trips of the first tab that are loaded so far, newest first. */
  scoreBlockInfo: EcoTripScore[];
  /** The trips of the ranking that are loaded so far. */
  rankBlockInfo: EcoTripScore[];
  /** Whether an empty list is known to be empty: false before the first answer. */
  isScoreKnown: boolean;
  isRankKnown: boolean;
  /** The trip whose details are open. */
  scoreDetails: EcoTripScore;
  /** The numbers of the ranges that are chosen in the two tabs. */
  ecoFilterIndex: number;
  ecoRankIndex: number;
  rank?: EcoRank;
  /** The cursor of each list for its next page; absent when the list is complete. */
  nextCursor?: string;
  nextCursorRank?: string;
  filteredTitle: Partial<KPIEntry>;
  customDate: string;
  isLoading: boolean;
  errorMessage: boolean;
  showCalender: boolean;
  ecoDB?: DbHelper;
}

export const ecoReportingStartState: EcoReportingState = {
  activeEcoTabIndex: EcoTabIndexByName.Score,
  scoreBlockInfo: [],
  rankBlockInfo: [],
  isScoreKnown: false,
  isRankKnown: false,
  scoreDetails: {},
  ecoFilterIndex: 0,
  ecoRankIndex: 0,
  rank: {},
  nextCursor: '',
  nextCursorRank: '',
  filteredTitle: {},
  customDate: '',
  isLoading: false,
  errorMessage: false,
  showCalender: false,
};

export function ecoReportingReducer(
  state: EcoReportingState | undefined = ecoReportingStartState,
  unknownAction: UnknownAction,
): EcoReportingState {
  const action = unknownAction as EcoReportingAction | { type: typeof auth0ActionTypes.logout };
  const isScoreTab = state.activeEcoTabIndex === EcoTabIndexByName.Score;
  switch (action.type) {
    case types.updateEcoTabNavigationIndex:
      return { ...state, activeEcoTabIndex: action.payload };
    case types.setScoreDetails:
      return { ...state, scoreDetails: action.payload };
    case types.setScoreList: {
      const { list, nextCursor } = action.payload;
      if (isScoreTab) {
        const scoreBlockInfo = addPage(state.scoreBlockInfo, list);
        return { ...state, scoreBlockInfo, isScoreKnown: true, nextCursor };
      }
      const rankBlockInfo = addPage(state.rankBlockInfo, list);
      return { ...state, rankBlockInfo, isRankKnown: true, nextCursorRank: nextCursor };
    }
    case types.setEcoFilter:
      return { ...state, ecoFilterIndex: action.payload, scoreBlockInfo: [], isScoreKnown: false };
    case types.setRankFilter:
      return { ...state, ecoRankIndex: action.payload, rankBlockInfo: [], isRankKnown: false };
    case types.setFilterTitle:
      return { ...state, filteredTitle: action.payload };
    case types.setRank:
      return { ...state, rank: action.payload };
    case types.setClearData:
      return isScoreTab
        ? { ...state, scoreBlockInfo: action.payload }
        : { ...state, rankBlockInfo: action.payload };
    case types.setCustomDate:
      return { ...state, customDate: action.payload };
    case types.setErrorMessage:
      return { ...state, errorMessage: action.payload };
    case types.setShowCalender:
      return { ...state, showCalender: action.payload };
    case types.setLoading:
      return { ...state, isLoading: action.payload };
    case types.ecoDb:
      return { ...state, ecoDB: action.payload.db };
    case auth0ActionTypes.logout:
      return { ...ecoReportingStartState, ecoDB: state.ecoDB };
    default:
      return state;
  }
}

/** Whether the backend or the cache has filled the list of the tab on view. */
export const isListKnown = ({ activeEcoTabIndex, isScoreKnown, isRankKnown }: EcoReportingState): boolean =>
  activeEcoTabIndex === EcoTabIndexByName.Score ? isScoreKnown : isRankKnown;

/**
 * Whether the answer to this request is still for the period that the driver has chosen. Trips go to the tab on view.
 */
export const isPeriodChosen = (
  { activeEcoTabIndex, ecoFilterIndex, ecoRankIndex }: EcoReportingState,
  { messageType, rangeIndex }: Partial<EcoRequest> = {},
): boolean => {
  if (rangeIndex === undefined) return true;
  const isOfScore = messageType === 'ECO_TRIPS' && activeEcoTabIndex === EcoTabIndexByName.Score;
  return rangeIndex === (isOfScore ? ecoFilterIndex : ecoRankIndex);
};

/** Adds a page to the list. Trips that are listed already are left out. */
function addPage(list: EcoTripScore[], page: EcoTripScore[]): EcoTripScore[] {
  const listed = new Set(list.map(({ tripId }) => tripId));
  return compareGrades(
    list,
    page.filter(({ tripId }) => !tripId || !listed.has(tripId)),
  );
}

/** Joins a page to a list. Only now can the last trip of the list be compared with the one before it. */
export function compareGrades(oldList: EcoTripScore[], newPage: EcoTripScore[]): EcoTripScore[] {
  const last = oldList.at(-1);
  const before = newPage[0];
  if (!last || !before) return [...oldList, ...newPage];
  let trendChange = 0;
  if (last.grade && before.grade && last.grade !== before.grade)
    trendChange = last.grade > before.grade ? -1 : 1;
  return [...oldList.slice(0, -1), { ...last, trendChange }, ...newPage];
}
