import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { useDispatch, useSelector } from 'react-redux';
import { usePageFocus } from '@/core/pages/usePageFocus';
import type { AppDispatch, RootState } from '@/core/store/storeTypes';
import { getFilterRange } from '../data/dateRanges';
import { EcoMessageTypes, tripsInPage } from '../data/ecoSender';
import { ecoReportingActions as actions } from '../state/ecoReportingActions';
import { ecoReportingActionThunks as thunks } from '../state/ecoReportingActionThunks';

type MessageType = (typeof EcoMessageTypes)[keyof typeof EcoMessageTypes];

/**
 * Fills the list of the tab on view: from the backend page by page, and without network from the cache, where all
 * arrived trips are stored. The ranking, "ECO_RANK", also has a list of trips, and the driver's rank in addition.
 */
export function useFetchData(messageType: MessageType) {
  const dispatch = useDispatch<AppDispatch>();
  const isFocused = usePageFocus();
  const eco = useSelector(({ ecoReporting }: RootState) => ecoReporting);
  const driverId = useSelector(({ auth }: RootState) => auth.driverId);
  const environment = useSelector(({ config }: RootState) => config.environment?.name);
  const isOnline = useSelector(({ device }: RootState) => Boolean(device.isConnected));
  const { ecoFilterIndex, ecoRankIndex, scoreBlockInfo, rankBlockInfo, rank, isLoading, errorMessage } = eco;
  const isRanking = messageType === EcoMessageTypes.ecoRank;
  const rangeIndex = isRanking ? ecoRankIndex : ecoFilterIndex;
  const trips = isRanking ? rankBlockInfo : scoreBlockInfo;
  // Counts the driver's choices of a period: each one empties the list, even if the period stays the same.
  const [choices, setChoices] = useState(0);

  const askForTrips = (cursor?: string) => {
    if (!isOnline || !driverId) return;
    const filterRange = getFilterRange(rangeIndex, environment);
    dispatch(
      thunks.fetchTripsData({
        messageType: EcoMessageTypes.ecoTrips,
        rangeIndex,
        filterRange,
        driverId,
        limit: tripsInPage,
        cursor,
      }),
    );
  };

  const askForRank = () => {
    if (!isRanking || !driverId) return;
    const filterRange = getFilterRange(rangeIndex, environment);
    dispatch(thunks.fetchRankData({ messageType, rangeIndex, filterRange, driverId }));
  };
  const fetchMoreData = () => {
    const cursor = isRanking ? eco.nextCursorRank : eco.nextCursor;
    if (cursor && !isLoading) askForTrips(cursor);
  };

  const askForFirstPage = useEffectEvent(() => {
    if (!isFocused || trips.length > 0 || !driverId) return;
    askForTrips();
    askForRank();
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: when one of these changes it is time to ask again
  useEffect(() => askForFirstPage(), [isFocused, rangeIndex, choices, driverId, isOnline]);

  // Asks again when the driver has closed the error.
  const hadFailed = useRef(errorMessage);
  const reload = useEffectEvent(() => {
    if (isLoading) return;
    if (trips.length === 0) return askForFirstPage();
    fetchMoreData();
    askForRank();
  });
  useEffect(() => {
    if (hadFailed.current && !errorMessage) reload();
    hadFailed.current = errorMessage;
  }, [errorMessage]);

  const hasReadCache = useRef(false);
  // biome-ignore lint/correctness/useExhaustiveDependencies: a choice has emptied the list
  useEffect(() => {
    if (isOnline) hasReadCache.current = false;
    // A dead spot that passes while another page is on view leaves the list as it is.
    if (isOnline || !isFocused || hasReadCache.current) return;
    hasReadCache.current = true;
    dispatch(actions.setClearData([]));
    void dispatch(thunks.getTrips());
    if (isRanking) void dispatch(thunks.getRank());
  }, [isOnline, isFocused, choices]);

  // Also stores an answer that arrives just as the network goes.
  useEffect(() => {
    if (!hasReadCache.current) void dispatch(thunks.insertTrips(trips));
  }, [trips, dispatch]);
  useEffect(() => {
    if (isRanking && !hasReadCache.current) void dispatch(thunks.insertRank(rank));
  }, [isRanking, rank, dispatch]);

  return {
    ecoFilterIndex,
    ecoRankIndex,
    scoreBlockInfo,
    rankBlockInfo,
    rank,
    isLoading,
    isKnown: isRanking ? eco.isRankKnown : eco.isScoreKnown,
    fetchMoreData,
    chooseRange(index: number) {
      hasReadCache.current = false;
      setChoices((count) => count + 1);
      dispatch(isRanking ? actions.setRankFilter(index) : actions.setEcoFilterIndex(index));
    },
  };
}
