import { useEffect, useMemo } from 'react';
import { useDispatch, useSelector } from 'react-redux';
import { activityActionThunks } from '@/activities/state/activityActionThunks';
import { usePageFocus } from '@/core/pages/usePageFocus';
import type { AppDispatch, RootState } from '@/core/store/storeTypes';

/**
 * Has the running activity drawn again whenever the text of its duration changes, while the surrounding page is on
 * view.
 */
export function useDurationTicker(): void {
  const dispatch = useDispatch<AppDispatch>();
  const isOnView = usePageFocus();
  const current = useSelector(({ activityReducer }: RootState) => activityReducer.currentActivity);
  const shown = useMemo(() => current?.durationString(), [current]);
  useEffect(() => {
    if (!isOnView || !current) return undefined;
    const tick = () => {
      if (current.durationString() !== shown)
        dispatch(activityActionThunks.triggerCurrentActivityDurationChange());
    };
    // The duration has changed while the page was behind another one.
    tick();
    const timer = setInterval(tick, 1000);
    return () => clearInterval(timer);
  }, [dispatch, isOnView, current, shown]);
}
