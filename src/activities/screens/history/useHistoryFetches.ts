import { useFocusEffect } from '@react-navigation/native';
import { useCallback, useEffect, useEffectEvent, useRef, useState } from 'react';
import { useSelector } from 'react-redux';
import { getActivityGroupData } from '@/activities/history/data/getActivityGroupData';
import { bffConnectionStates } from '@/core/bff/bffConnectionStates';
import { usePageFocus } from '@/core/pages/usePageFocus';
import { store } from '@/core/store/store';
import type { RootState } from '@/core/store/storeTypes';
import { onAppStateChange } from '@/platform/lifecycle/appState';

const { noNetworkConnection, noBFFConnection } = bffConnectionStates;
const connectionNow = () => store.getState().bffReducer.connectionState;

/** Milliseconds after which an unanswered request is repeated. The time doubles with each try. */
const firstPause = 15_000;
/** Milliseconds. Not longer, so that the history comes back soon after an outage. */
const longestPause = 120_000;

const selectPeriod = ({ activities: { filterIndex, filterCustomRange } }: RootState) =>
  `${filterIndex} ${JSON.stringify(filterCustomRange)}`;

/**
 * Keeps the history up to date. `setProcessing(true)` loads it while the driver waits. `isAnswered`: whether the
 * backend has answered for the chosen period.
 */
export function useHistoryFetches(closeFilterSheet: () => void) {
  const connectionState = useSelector(({ bffReducer }: RootState) => bffReducer.connectionState);
  const language = useSelector((state: RootState) => state.language.language);
  const [isProcessing, setProcessing] = useState(false);
  const [answeredPeriod, setAnsweredPeriod] = useState<string>();
  const isAnswered = useSelector(selectPeriod) === answeredPeriod;

  const load = useCallback(async (showLoader = false) => {
    const period = selectPeriod(store.getState());
    const isAnswer = await getActivityGroupData(undefined, showLoader);
    if (period === selectPeriod(store.getState())) setAnsweredPeriod(isAnswer ? period : undefined);
  }, []);
  const fetchHistory = useCallback(
    async (showLoader: boolean) => {
      await load(showLoader);
      setProcessing(false);
    },
    [load],
  );
  const checkForActivityData = useCallback(
    async (showLoader = false) => {
      const state = connectionNow();
      if (state !== noNetworkConnection && state !== noBFFConnection) await fetchHistory(showLoader);
    },
    [fetchHistory],
  );

  useFocusEffect(useCallback(() => void load(), [load]));

  // Repeats the request until there is an answer. An unanswered request takes minutes to fail, long after the network
  // may be back, and a failing backend does not tell when it has recovered.
  const isFocused = usePageFocus();
  const hasFailed = useSelector(({ activities }: RootState) => activities.showErrorMessage);
  const hasHistory = isAnswered && !hasFailed;
  useEffect(() => {
    if (hasHistory || !isFocused) return;
    let pause = firstPause;
    let timer: ReturnType<typeof setTimeout>;
    const plan = () => {
      timer = setTimeout(() => {
        void checkForActivityData();
        pause = Math.min(2 * pause, longestPause);
        plan();
      }, pause);
    };
    plan();
    return () => clearTimeout(timer);
  }, [hasHistory, isFocused, checkForActivityData]);

  const lastLanguage = useRef(language);
  useEffect(() => {
    if (lastLanguage.current !== language) void load();
    lastLanguage.current = language;
  }, [language, load]);

  // biome-ignore lint/correctness/useExhaustiveDependencies: the history is fetched at each change of the connection
  useEffect(() => void checkForActivityData(true), [connectionState, checkForActivityData]);

  useEffect(
    () => onAppStateChange((state) => void (state === 'active' && checkForActivityData())),
    [checkForActivityData],
  );

  const process = useEffectEvent(() => {
    closeFilterSheet();
    // Not prevented while the backend counts as away: this is how the driver tries again after an error.
    if (connectionNow() !== noNetworkConnection) void fetchHistory(true);
  });
  useEffect(() => {
    if (isProcessing) process();
  }, [isProcessing]);

  return { setProcessing, checkForActivityData, isAnswered };
}
