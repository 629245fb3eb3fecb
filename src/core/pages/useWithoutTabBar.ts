import { useEffect } from 'react';
import { useDispatch, useSelector } from 'react-redux';
import type { RootState } from '../store/storeTypes';
import { mainNavigationActions } from './state/mainNavigationActions';
import { usePageFocus } from './usePageFocus';

/**
 * Hides the tab bar while the surrounding page is on view, also when a keyboard closes. All other pages have it, however
 * the driver leaves this one: a notification leads to another module.
 */
export function useWithoutTabBar(isWanted = true): void {
  const dispatch = useDispatch();
  const isHidden = usePageFocus() && isWanted;
  const isBarVisible = useSelector(({ mainNavigation }: RootState) => mainNavigation.isTabBarVisible);
  useEffect(() => {
    if (isHidden && isBarVisible) dispatch(mainNavigationActions.toggleTabBarVisible(false));
  }, [isHidden, isBarVisible, dispatch]);
  useEffect(() => {
    if (isHidden) return () => void dispatch(mainNavigationActions.toggleTabBarVisible(true));
  }, [isHidden, dispatch]);
}
