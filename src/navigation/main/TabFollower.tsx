import { CommonActions } from '@react-navigation/native';
import { useEffect, useEffectEvent, useLayoutEffect, useRef } from 'react';
import { useDispatch, useSelector } from 'react-redux';
import { isLoginWorkflowActionId } from '@/activities/data/activityKinds';
import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import { type PageName, PageNames } from '@/core/pages/PageNames';
import type { PageNavigation } from '@/core/pages/pageRegistry';
import { mainNavigationActions } from '@/core/pages/state/mainNavigationActions';
import type { AppDispatch, AppThunk, RootState } from '@/core/store/storeTypes';
import { messagingActions } from '@/messaging/state/messagingActions';
import { isSignOutProfileEnabled } from '@/signin/signout/isSignOutProfileEnabled';
import type { MainMenuItem } from './MainMenuItem';
import { isMissingFromMenu } from './mainMenu';

/** The search field of the messages goes when the driver turns to another page. */
export const closeMessageSearch =
  (page: string | undefined): AppThunk =>
  (dispatch, getState) => {
    if (page !== PageNames.Messaging && getState().messagingReducer.toggleSearchIsVisible) {
      dispatch(messagingActions.updateSearchFieldVisible());
    }
  };

export interface TabFollowerProps {
  focusedTab: string | undefined;
  navigation: PageNavigation;
  /** The entries of the bar. */
  items: readonly MainMenuItem[];
}

/** Keeps the visible page of the store and the tab on view the same, whichever of them changes. */
export function TabFollower({ focusedTab, navigation, items }: TabFollowerProps): null {
  const dispatch = useDispatch<AppDispatch>();
  const visiblePage = useSelector(({ mainNavigation }: RootState) => mainNavigation.visiblePage);
  const shownPage = useRef<PageName>(undefined);

  const handleFocus = useEffectEvent(() => {
    // While the tabs are still to show the page that was asked for, theirs is an old one.
    if (shownPage.current === visiblePage) dispatch(takeTab(focusedTab, items));
    isSignOutProfileEnabled();
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: what it is called for
  useLayoutEffect(() => handleFocus(), [focusedTab]);

  const showPage = useEffectEvent(() => {
    shownPage.current = visiblePage;
    if (isMissingFromMenu(visiblePage, items)) dispatch(takeTab(focusedTab, items));
    else navigation.dispatch(CommonActions.navigate(visiblePage));
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: what it is called for
  useEffect(() => showPage(), [visiblePage]);

  return null;
}

function takeTab(focusedTab: string | undefined, items: readonly MainMenuItem[]): AppThunk {
  return (dispatch, getState) => {
    const { mainNavigation, questionPath } = getState();
    // Beginning and ending the shift keep the driver on their questions.
    if (isLoginWorkflowActionId(questionPath.registrations.currentAction?.fixedActionId)) return;
    const { visiblePage } = mainNavigation;
    logger.info(
      LogFeatures.GENERAL,
      'mainNavigationHolder | route',
      'pageName ',
      focusedTab,
      'visiblePage ',
      visiblePage,
    );
    const item = items.find(({ label }) => label === focusedTab);
    if (item && item.label !== visiblePage) {
      dispatch(mainNavigationActions.changeCurrentPage(item.label, item.id, true));
    }
    dispatch(closeMessageSearch(focusedTab));
  };
}
