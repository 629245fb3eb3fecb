import { useEffect } from 'react';
import { useDispatch } from 'react-redux';
import { usePageFocus } from '@/core/pages/usePageFocus';
import { planningActions } from '../state/planningActions';
import type { PlanningNavigation } from './planningRoutes';

/** Which place is selected follows the page on view, however the driver has come to it. -1 for none. */
export function useSelectedPlace(index: number): void {
  const dispatch = useDispatch();
  const isFocused = usePageFocus();
  useEffect(() => {
    if (isFocused) dispatch(planningActions.setSelectedPlaceIndex(index));
  }, [dispatch, isFocused, index]);
}

/** The page of an item that the office has withdrawn closes. Those beneath it follow when they come to the top. */
export function useCloseWhenGone(isGone: boolean, navigation: PlanningNavigation): void {
  const isFocused = usePageFocus();
  useEffect(() => {
    if (isGone && isFocused) navigation.pop();
  }, [isGone, isFocused, navigation]);
}
