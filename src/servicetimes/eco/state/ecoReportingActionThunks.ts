import type { AppThunk } from '@/core/store/storeTypes';
import { EcoDbHelper } from '../data/EcoDbHelper';
import type { EcoRank, EcoTripScore } from '../data/ecoRecords';
import { type EcoRequest, ecoSender } from '../data/ecoSender';
import { ecoReportingActions } from './ecoReportingActions';

type Step = AppThunk<Promise<void>>;

export const ecoReportingActionThunks = {
  /** The sender ends the loading, whether the request succeeds or not. */
  fetchTripsData:
    (request: EcoRequest): AppThunk =>
    (dispatch) => {
      ecoSender(request);
      dispatch(ecoReportingActions.setLoading(true));
    },

  fetchRankData:
    (request: EcoRequest): AppThunk =>
    () =>
      ecoSender(request),

  insertTrips:
    (trips: EcoTripScore[]): Step =>
    async () => {
      if (trips.length > 0) await EcoDbHelper.insertTripsIntoDb(trips);
    },

  insertRank:
    (rank?: EcoRank): Step =>
    async () => {
      await EcoDbHelper.insertRankIntoDb(rank);
    },

  /** Gives the whole list at once, since the cache has no pages. */
  getTrips: (): Step => async (dispatch) => {
    const trips = await EcoDbHelper.getTripsFromDb();
    if (trips) dispatch(ecoReportingActions.setScoreList(trips, ''));
  },

  getRank: (): Step => async (dispatch) => {
    const last = (await EcoDbHelper.getRankFromDb())?.at(-1);
    if (last) dispatch(ecoReportingActions.setRank({ overallRank: { rank: last.rank, total: last.total } }));
  },
};
