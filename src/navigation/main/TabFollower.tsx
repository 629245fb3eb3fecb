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
 * The visible page of the store decides which tab is on view. Only where the driver has gone by himself, with the back
 * key or from within a page, the store follows him. A page that he does not have leads to his last one, at the start to
 * his first.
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
    // While the tabs are still to show the page that was asked for, theirs is an old one.
    if (item && shownPage.current === visiblePage) dispatch(takePage(item));
    dispatch(closeMessageSearch(focusedTab));
    isSignOutProfileEnabled();
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: the effect runs when these change
  useLayoutEffect(() => handleFocus(), [focusedTab]);

  const isMissing = isMissingFromMenu(visiblePage, items);
  const showPage = useEffectEvent(() => {
    if (isMissing) {
      // The settings of the vehicle can come later than the questions that begin its shift.
      if (isShiftAsking(store.getState())) return dispatch(showQuestionPath);
      // Before the driver's modules are known the settings are all there is, and he has not asked for them.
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
    // Beginning and ending the shift keep the driver on their questions.
    if (isLoginWorkflowActionId(questionPath.registrations.currentAction?.fixedActionId)) return;
    if (label === mainNavigation.visiblePage) return;
    const conversation = label === PageNames.Conversations ? conversations.conversationId : undefined;
    dispatch(mainNavigationActions.changeCurrentPage(label, id, true, conversation));
  };
}

/** The search field of the messages goes when the driver turns to another page. */
function closeMessageSearch(page: string | undefined): AppThunk {
  return (dispatch, getState) => {
    if (page !== PageNames.Messaging && getState().messagingReducer.toggleSearchIsVisible) {
      dispatch(messagingActions.updateSearchFieldVisible());
    }
  };
}
