import { useFocusEffect } from '@react-navigation/native';
import { useCallback, useEffect, useEffectEvent, useRef, useState } from 'react';
import { useSelector } from 'react-redux';
import { getActivityGroupData } from '@/activities/history/data/getActivityGroupData';
import { bffConnectionStates } from '@/core/bff/bffConnectionStates';
import { store } from '@/core/store/store';
import type { RootState } from '@/core/store/storeTypes';
import { onAppStateChange } from '@/platform/lifecycle/appState';

const { noNetworkConnection, noBFFConnection } = bffConnectionStates;
const connectionNow = () => store.getState().bffReducer.connectionState;

/** Keeps the history up to date. Whoever raises the processing flag has it loaded while the driver waits. */
export function useHistoryFetches(closeFilterSheet: () => void) {
  const connectionState = useSelector(({ bffReducer }: RootState) => bffReducer.connectionState);
  const language = useSelector((state: RootState) => state.language.language);
  const [isProcessing, setProcessing] = useState(false);

  const fetchHistory = useCallback(async (showLoader: boolean) => {
    await getActivityGroupData(undefined, showLoader);
    setProcessing(false);
  }, []);
  const checkForActivityData = useCallback(
    async (showLoader = false) => {
      const state = connectionNow();
      if (state !== noNetworkConnection && state !== noBFFConnection) await fetchHistory(showLoader);
    },
    [fetchHistory],
  );

  useFocusEffect(useCallback(() => void getActivityGroupData(), []));

  const lastLanguage = useRef(language);
  useEffect(() => {
    if (lastLanguage.current !== language) void getActivityGroupData();
    lastLanguage.current = language;
  }, [language]);

  // biome-ignore lint/correctness/useExhaustiveDependencies: every change of the connection is an occasion
  useEffect(() => void checkForActivityData(true), [connectionState, checkForActivityData]);

  useEffect(
    () => onAppStateChange((state) => void (state === 'active' && checkForActivityData())),
    [checkForActivityData],
  );

  const process = useEffectEvent(() => {
    closeFilterSheet();
    // After an error of the backend this is the driver's way to try it again.
    if (connectionNow() !== noNetworkConnection) void fetchHistory(true);
  });
  useEffect(() => {
    if (isProcessing) process();
  }, [isProcessing]);

  return { setProcessing, checkForActivityData };
}
