import { Divider } from 'component-kit/basics/Divider';
import { useTranslate } from 'component-kit/i18n/TranslateContext';
import { Alert } from 'component-kit/layout/Alert';
import { Tabs } from 'component-kit/layout/Tabs';
import { type ReactNode, useEffect, useMemo } from 'react';
import { StyleSheet, View } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import { HeaderBarHandler } from '@/core/pages/HeaderBarHandler';
import type { PageProps } from '@/core/pages/pageRegistry';
import { usePageFocus } from '@/core/pages/usePageFocus';
import { selectIsOffline, useIsTablet } from '@/core/store/selectors';
import type { AppDispatch, AppThunk } from '@/core/store/storeTypes';
import { isFavorite } from '../state/Message';
import { messagingTabs } from '../state/messageConstants';
import { messagingActions } from '../state/messagingActions';
import { undoOffer } from '../state/undoOffer';
import { MessagesBlock } from './compose/MessagesBlock';
import { MessagesListBlock } from './list/MessagesListBlock';
import { MessagingHeaderRight, SearchBackButton, TextMessagesSearchBar } from './MessagingHeader';
import { useMessaging } from './useMessaging';

const getRightComponent = (driver?: ReactNode) => <MessagingHeaderRight driver={driver} />;
const searchHeader = {
  getLeftComponent: () => <SearchBackButton />,
  getCenterComponent: () => <TextMessagesSearchBar />,
};

/** The text messages between a driver of the older platform and the dispatchers. */
export function TextMessagingPage({ navigation }: Pick<PageProps, 'navigation'>) {
  const t = useTranslate();
  const dispatch = useDispatch<AppDispatch>();
  const isOnView = usePageFocus();
  const isTablet = useIsTablet();
  const tabIndex = useMessaging('tabIndex');
  const isSearching = useMessaging('toggleSearchIsVisible');
  const isOffline = useSelector(selectIsOffline);
  const showsFavorites = tabIndex === messagingTabs.favorites;

  useEffect(() => {
    if (isOnView) dispatch(messagingActions.updateNotificationLoader(false));
    else {
      dispatch(showTab(messagingTabs.messages));
      dispatch(moveChip());
    }
  }, [dispatch, isOnView]);

  useEffect(() => () => dispatch(undoOffer.settle()), [dispatch]);

  return (
    <View style={styles.tab}>
      <HeaderBarHandler
        navigation={navigation}
        title={t('pagesNames.messaging', 'Messaging')}
        getRightComponent={getRightComponent}
        {...(isSearching && searchHeader)}
      />
      <Divider />
      {isOffline && (
        <Alert
          title={t('messagingPage.connectionLostTitle', 'Connection lost')}
          message={t(
            'messagingPage.connectionAlertMessage',
            'Please wait while we establish connection to server',
          )}
        />
      )}
      <Tabs
        buttons={[t('messagingPage.messages', 'Messages'), t('messagingPage.favorites', 'Favorites')]}
        selectedIndex={tabIndex}
        placement="left"
        aligned={isTablet}
        onPress={(index) => dispatch(showTab(index))}
      />
      {/* Stays open behind the favourites, with the text that the driver has begun. */}
      <View style={[styles.tab, showsFavorites && styles.hidden]}>
        <MessagesBlock isOnView={isOnView && !showsFavorites} />
      </View>
      {showsFavorites && <FavoritesTab isOnView={isOnView} />}
    </View>
  );
}

function FavoritesTab({ isOnView }: { isOnView: boolean }) {
  const dispatch = useDispatch<AppDispatch>();
  const messages = useMessaging('messages');
  const favorites = useMemo(() => messages.filter(isFavorite), [messages]);
  const showMessages = () => dispatch(showTab(messagingTabs.messages));
  return (
    <MessagesListBlock
      tab="favorites"
      isOnView={isOnView}
      messages={favorites}
      onShowMessages={showMessages}
      onReplyPress={() => {
        showMessages();
        dispatch(messagingActions.updateReplyAction(true));
      }}
    />
  );
}

/** Ends the search: its hits are positions in the list of one tab. */
function showTab(index: number): AppThunk {
  return (dispatch, getState) => {
    const { searchText, toggleSearchIsVisible } = getState().messagingReducer;
    if (searchText !== undefined || toggleSearchIsVisible) dispatch(messagingActions.updateSearchText());
    dispatch(messagingActions.updateMenuVisible(false));
    dispatch(messagingActions.updateTabIndex(index));
    if (index === messagingTabs.favorites) dispatch(moveChip());
  };
}

/** The chip "New messages" keeps its place while the driver reads, and moves when he looks at something else. */
const moveChip = (): AppThunk => (dispatch, getState) => {
  dispatch(messagingActions.updateFocusMessageCount(getState().messagingReducer.newMessageBannerCount));
};

const styles = StyleSheet.create({ tab: { flex: 1 }, hidden: { display: 'none' } });
