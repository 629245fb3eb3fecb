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
 * Fills the list of the tab on view: page by page from the backend, and without network from the cache, into which
 * goes whatever has arrived. The ranking, "ECO_RANK", lists trips too and has the driver's rank besides.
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
  // Each choice of a period empties the list, also when it is the same period as before.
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

  // The driver sends an error away to see what it has kept from him.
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
    // A dead spot that passes while the driver is on another page leaves the list as it is.
    if (isOnline || !isFocused || hasReadCache.current) return;
    hasReadCache.current = true;
    dispatch(actions.setClearData([]));
    void dispatch(thunks.getTrips());
    if (isRanking) void dispatch(thunks.getRank());
  }, [isOnline, isFocused, choices]);

  // Also an answer that arrived in the moment in which the network went.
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
