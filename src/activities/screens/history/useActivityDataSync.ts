import { useEffect, useEffectEvent, useRef } from 'react';
import { useDispatch, useSelector, useStore } from 'react-redux';
import { activityActionsV2 } from '@/activities/state/activityActionsV2';
import { bffConnectionStates } from '@/core/bff/bffConnectionStates';
import { appConstants } from '@/core/constants/appConstants';
import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import { usePageFocus } from '@/core/pages/usePageFocus';
import type { RootState } from '@/core/store/storeTypes';

const checkInterval = 5000;

/**
 * After a change of the vehicle, fetches the history again and again until it shows that change. Every answer replaces
 * the list of trips, which leads to the next check.
 */
export function useActivityDataSync(checkForActivityData: () => Promise<void>): void {
  const { getState } = useStore<RootState>();
  const dispatch = useDispatch();
  const isFocused = usePageFocus();
  const isIdle = useSelector(
    ({ bffReducer }: RootState) => bffReducer.connectionState === bffConnectionStates.idle,
  );
  const selectedVehicle = useSelector(
    ({ linkVehicleReducer }: RootState) => linkVehicleReducer.selectedVehicle,
  );
  const tripsOnView = useSelector(({ activities }: RootState) => isFocused && activities.activityGroup);
  const isTachoInserted = useSelector(({ setting }: RootState) => setting.isTachoInserted);
  const fetchCount = useRef(0);

  const check = useEffectEvent(() => {
    const { activityGroup, filterIndex, isDataSyncing } = getState().activities;
    const [newest] = activityGroup;
    logger.info(
      LogFeatures.ACTIVITIESV2,
      ' Activity Main Page | Data Sync | ',
      newest?.tripId ?? '',
      selectedVehicle ?? '',
    );
    if (selectedVehicle && (!selectedVehicle.assetId || filterIndex === appConstants.YESTERDAY_INDEX_VALUE)) {
      return;
    }
    const isInStep = selectedVehicle
      ? newest?.assetId === selectedVehicle.assetId && !newest.endDate
      : Boolean(newest?.endDate);
    if (isInStep || fetchCount.current > appConstants.MAX_ACTIVITY_API_CALLS) {
      fetchCount.current = 0;
      if (isDataSyncing) dispatch(activityActionsV2.setDataSyncing(false));
      return;
    }
    fetchCount.current += 1;
    void checkForActivityData();
  });

  // biome-ignore lint/correctness/useExhaustiveDependencies: each of these changes restarts the wait
  useEffect(() => {
    if (!isFocused || !isIdle) return;
    const timer = setTimeout(() => check(), checkInterval);
    return () => clearTimeout(timer);
  }, [isFocused, isIdle, selectedVehicle, tripsOnView, isTachoInserted]);

  useEffect(() => {
    if (!selectedVehicle) fetchCount.current = 0;
  }, [selectedVehicle]);
}
