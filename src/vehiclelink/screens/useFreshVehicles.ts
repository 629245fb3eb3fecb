import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { useSelector, useStore } from 'react-redux';
import { bffConnectionStates } from '@/core/bff/bffConnectionStates';
import type { RootState } from '@/core/store/storeTypes';
import { vehicleLinkMessageTypes } from '../vehicleLinkMessageTypes';
import { vehicleLinkStateSender } from '../vehicleLinkStateSender';

const refreshInterval = 5000;
/** Milliseconds without typing or scrolling before the next request. */
const delays = { list: 1000, search: 300 };

export interface ShownSearch {
  typedText: string;
  searchText: string;
  hasMatches: boolean;
}

/** Keeps the vehicles on screen up to date, because other drivers take and leave them. */
export function useFreshVehicles({ typedText, searchText, hasMatches }: ShownSearch) {
  const { getState } = useStore<RootState>();
  const isConnected = useSelector(({ device }: RootState) => !!device.isConnected);
  const visibleRows = useRef<{ assetId: string; index: number }[]>([]);
  const [isDue, setIsDue] = useState(false);

  useEffect(() => {
    const timer = setInterval(() => {
      const isIdle = getState().bffReducer.connectionState === bffConnectionStates.idle;
      if (isIdle && visibleRows.current.length > 0) setIsDue(true);
    }, refreshInterval);
    return () => clearInterval(timer);
  }, [getState]);

  const refresh = useEffectEvent(() => {
    const isReady = searchText ? hasMatches : !typedText;
    if (!isReady || !isConnected || visibleRows.current.length === 0) return;
    setIsDue(false);
    const { searchedTachoVehicles, tachoLinkedVehicles } = getState().company.selectedCompany;
    vehicleLinkStateSender(vehicleLinkMessageTypes.getAssetsByIds, {
      assetIds: visibleRows.current,
      tachoAssetIds: searchText ? searchedTachoVehicles : tachoLinkedVehicles,
    }).catch(() => {
      // The next request tries again.
    });
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: each change restarts the delay
  useEffect(() => {
    if (!isDue) return;
    const timer = setTimeout(() => refresh(), searchText ? delays.search : delays.list);
    return () => clearTimeout(timer);
  }, [isDue, typedText, searchText, hasMatches, isConnected]);

  return {
    setVisibleRows: (rows: { assetId: string; index: number }[]) => {
      visibleRows.current = rows;
    },
    refreshSoon: () => setIsDue(true),
  };
}
