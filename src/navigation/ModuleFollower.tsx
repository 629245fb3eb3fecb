import { CommonActions } from '@react-navigation/native';
import { useEffect, useEffectEvent, useRef } from 'react';
import { useDispatch, useSelector } from 'react-redux';
import { closeProfileCard } from '../activities/screens/closeProfileCard';
import type { AppDispatch } from '../core/store/AppStore';
import type { RootState } from '../core/store/RootState';
import { closeMessageSearch } from './closeMessageSearch';
import { isMissingFromMenu } from './mainMenu';
import { PageNames } from './PageNames';
import { mainNavigationActions } from './state/mainNavigationActions';
import type { TabFollowerProps } from './TabFollower';

/** Begins with the driver's first module; from then on the tabs show the visible page of the store. */
export function ModuleFollower({ focusedTab, navigation, items }: TabFollowerProps): null {
  const dispatch = useDispatch<AppDispatch>();
  const visiblePage = useSelector(({ mainNavigation }: RootState) => mainNavigation.visiblePage);
  const conversationId = useSelector(({ conversations }: RootState) => conversations.conversationId);
  const isStart = useRef(true);

  const isMissing = isMissingFromMenu(visiblePage, items);
  useEffect(() => {
    if (!isMissing) navigation.dispatch(CommonActions.navigate(visiblePage));
  }, [visiblePage, isMissing, navigation]);

  const choosePage = useEffectEvent(() => {
    const staysOnPage = isStart.current ? visiblePage === PageNames.SettingsTab : !isMissing;
    isStart.current = false;
    const first = items.find(({ label }) => label !== PageNames.SettingsTab);
    if (!staysOnPage && first && first.label !== visiblePage) {
      const conversation = first.label === PageNames.Conversations ? conversationId : undefined;
      dispatch(mainNavigationActions.changeCurrentPage(first.label, first.id, true, conversation));
    }
    dispatch(closeMessageSearch(staysOnPage ? visiblePage : first?.label));
    dispatch(closeProfileCard());
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: what it is called for
  useEffect(() => choosePage(), [focusedTab, items]);

  return null;
}
