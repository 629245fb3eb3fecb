import { useEffect } from 'react';
import { useDispatch } from 'react-redux';
import { usePageFocus } from '@/core/pages/usePageFocus';
import { planningActions } from '../state/planningActions';
import type { PlanningNavigation } from './planningRoutes';

/** Keeps the place of the page on view selected, however the driver has come to the page. -1 stands for none. */
export function useSelectedPlace(index: number): void {
  const dispatch = useDispatch();
  const isFocused = usePageFocus();
  useEffect(() => {
    if (isFocused) dispatch(planningActions.setSelectedPlaceIndex(index));
  }, [dispatch, isFocused, index]);
}

/**
 * Closes the page of an item that the office has withdrawn. A page beneath another one closes when it comes to the top.
 */
export function useCloseWhenGone(isGone: boolean, navigation: PlanningNavigation): void {
  const isFocused = usePageFocus();
  useEffect(() => {
    if (isGone && isFocused) navigation.pop();
  }, [isGone, isFocused, navigation]);
}
