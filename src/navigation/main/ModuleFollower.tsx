import { CommonActions } from '@react-navigation/native';
import { useEffect, useEffectEvent, useRef } from 'react';
import { useDispatch, useSelector } from 'react-redux';
import { type PageName, PageNames } from '@/core/pages/PageNames';
import { mainNavigationActions } from '@/core/pages/state/mainNavigationActions';
import type { AppDispatch, RootState } from '@/core/store/storeTypes';
import { isSignOutProfileEnabled } from '@/signin/signout/isSignOutProfileEnabled';
import { takePageOfNotification } from '../incoming/push/pageOfNotification';
import { isMissingFromMenu } from './mainMenu';
import type { TabFollowerProps } from './TabFollower';
import { closeMessageSearch } from './TabFollower';

/** Begins with the driver's first module; from then on the tabs show the visible page of the store. */
export function ModuleFollower({ focusedTab, navigation, items }: TabFollowerProps): null {
  const dispatch = useDispatch<AppDispatch>();
  const visiblePage = useSelector(({ mainNavigation }: RootState) => mainNavigation.visiblePage);
  const conversationId = useSelector(({ conversations }: RootState) => conversations.conversationId);
  const isStart = useRef(true);
  const lastTab = useRef(focusedTab);
  const lastPage = useRef<PageName>(undefined);

  const isMissing = isMissingFromMenu(visiblePage, items);
  useEffect(() => {
    if (!isMissing) navigation.dispatch(CommonActions.navigate(visiblePage));
  }, [visiblePage, isMissing, navigation]);

  const choosePage = useEffectEvent(() => {
    // The back key leads from tab to tab without a word to the store.
    const hasGoneBack = lastTab.current === visiblePage && focusedTab !== visiblePage && !isMissing;
    lastTab.current = focusedTab;
    const isAskedFor = takePageOfNotification() === visiblePage;
    const staysOnPage = isStart.current && !isAskedFor ? visiblePage === PageNames.SettingsTab : !isMissing;
    isStart.current = false;
    let page = items.find(({ label }) => label === (hasGoneBack ? focusedTab : visiblePage));
    if (!staysOnPage) {
      page =
        items.find(({ label }) => label === lastPage.current) ??
        items.find(({ label }) => label !== PageNames.SettingsTab);
    }
    lastPage.current = page?.label;
    if (page && page.label !== visiblePage) {
      const conversation = page.label === PageNames.Conversations ? conversationId : undefined;
      dispatch(mainNavigationActions.changeCurrentPage(page.label, page.id, true, conversation));
    }
    dispatch(closeMessageSearch(page?.label));
    isSignOutProfileEnabled();
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: what it is called for
  useEffect(() => choosePage(), [focusedTab, items, isMissing]);

  return null;
}
