import { CommonActions } from '@react-navigation/native';
import { useEffect, useEffectEvent, useLayoutEffect, useRef } from 'react';
import { useDispatch, useSelector, useStore } from 'react-redux';
import { isLoginWorkflowActionId } from '@/activities/data/activityKinds';

import { questionPathLoadingStates } from '@/core/constants/questionPathLoadingStates';
import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import { type PageName, PageNames } from '@/core/pages/PageNames';
import type { PageNavigation } from '@/core/pages/pageRegistry';
import { mainNavigationActions } from '@/core/pages/state/mainNavigationActions';
import type { AppDispatch, AppThunk, RootState } from '@/core/store/storeTypes';
import { messagingActions } from '@/messaging/state/messagingActions';
import { showQuestionPath } from '@/questionpath/actions/showQuestionPath';
import { isSignOutProfileEnabled } from '@/signin/signout/isSignOutProfileEnabled';
import type { MainMenuItem } from './MainMenuItem';
import { isMissingFromMenu } from './mainMenu';

interface TabFollowerProps {
  focusedTab: string | undefined;
  navigation: PageNavigation;
  /** The entries of the bar. */
  items: readonly MainMenuItem[];
}

/**
 * Shows the tab of the visible page in the store. When the driver changes the tab himself, with the back key or from
 * within a page, updates the store instead. If the visible page is not in the driver's menu, shows his last page, or
 * the first one at the start.
 */
export function TabFollower({ focusedTab, navigation, items }: TabFollowerProps): null {
  const dispatch = useDispatch<AppDispatch>();
  const store = useStore<RootState>();
  const visiblePage = useSelector(({ mainNavigation }: RootState) => mainNavigation.visiblePage);
  /** The page that the tabs were last told to show. */
  const shownPage = useRef<PageName>(undefined);
  const lastEntry = useRef<PageName>(undefined);
  const find = (page: string | undefined) => items.find(({ label }) => label === page);

  const handleFocus = useEffectEvent(() => {
    const item = find(focusedTab);
    const shown = [`pageName ${focusedTab}`, `visiblePage ${visiblePage}`];
    logger.info(LogFeatures.GENERAL, 'mainNavigationHolder | route', ...shown);
    // Otherwise the tabs have yet to change to the visible page, and the focused tab is outdated.
    if (item && shownPage.current === visiblePage) dispatch(takePage(item));
    dispatch(closeMessageSearch(focusedTab));
    isSignOutProfileEnabled();
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: the effect runs when these change
  useLayoutEffect(() => handleFocus(), [focusedTab]);

  const isMissing = isMissingFromMenu(visiblePage, items);
  const showPage = useEffectEvent(() => {
    if (isMissing) {
      // The vehicle's settings can arrive after the questions at the beginning of the shift.
      if (isShiftAsking(store.getState())) return dispatch(showQuestionPath);
      // Until the driver's modules are known the menu has only the settings, which he has not asked for.
      const item = find(lastEntry.current) ?? items.find(({ label }) => label !== PageNames.SettingsTab);
      if (item) dispatch(takePage(item));
      return;
    }
    if (find(visiblePage)) lastEntry.current = visiblePage;
    shownPage.current = visiblePage;
    navigation.dispatch(CommonActions.navigate(visiblePage));
  });
  const menu = items.map(({ label }) => label).join();
  // biome-ignore lint/correctness/useExhaustiveDependencies: the effect runs when these change
  useEffect(() => showPage(), [visiblePage, menu]);

  return null;
}

const isShiftAsking = ({ questionPath: { registrations } }: RootState): boolean =>
  isLoginWorkflowActionId(registrations.currentAction?.fixedActionId) &&
  registrations.loadingState === questionPathLoadingStates.qpReady;

function takePage({ label, id }: MainMenuItem): AppThunk {
  return (dispatch, getState) => {
    const { mainNavigation, questionPath, conversations } = getState();
    // The driver has to stay on the questions at the beginning and the end of the shift.
    if (isLoginWorkflowActionId(questionPath.registrations.currentAction?.fixedActionId)) return;
    if (label === mainNavigation.visiblePage) return;
    const conversation = label === PageNames.Conversations ? conversations.conversationId : undefined;
    dispatch(mainNavigationActions.changeCurrentPage(label, id, true, conversation));
  };
}

/** Closes the search field of the messages when another page is on view. */
function closeMessageSearch(page: string | undefined): AppThunk {
  return (dispatch, getState) => {
    if (page !== PageNames.Messaging && getState().messagingReducer.toggleSearchIsVisible) {
      dispatch(messagingActions.updateSearchFieldVisible());
    }
  };
}
