import { Fab } from 'component-kit/basics/Fab';
import { useTranslate } from 'component-kit/i18n/TranslateContext';
import { Icon } from 'component-kit/icons/Icon';
import { useCallback, useEffect, useState } from 'react';
import { FlatList, StyleSheet, View } from 'react-native';
import { useDispatch, useStore } from 'react-redux';
import { getUserIdFromJid } from '@/chat/formats/chatAddresses';
import { getConversationId } from '@/chat/formats/conversationItems';
import { messagingLogin } from '@/chat/service/session';
import { CONVERSATION_TO_OPEN, gdpr, syncTypes } from '@/chat/state/chatCodes';
import type { ConversationItem } from '@/chat/state/chatTypes';
import { messagingV2Actions } from '@/chat/state/messagingV2Actions';
import { PageIds } from '@/core/pages/PageIds';
import { PageNames } from '@/core/pages/PageNames';
import { usePageFocus } from '@/core/pages/usePageFocus';
import type { AppDispatch, RootState } from '@/core/store/storeTypes';
import { keyValueStore } from '@/platform/storage/keyValueStore';
import { attempt, useChatState } from '../parts/chatHooks';
import { showChatPage, useChatNavigation } from '../parts/chatStack';
import { MessagingEmptyState, MessagingErrorState } from '../parts/emptyStates';
import { messagingListStyles } from '../parts/messagingListStyles';
import { PageSnackbar } from '../parts/snackbars';
import { ConversationListItem, conversationRowHeight } from './ConversationListItem';
import {
  dispatchConversationDetailsFromID,
  navigateToSpecificConversation,
  warnOfLostSession,
} from './openConversation';

const toastTime = 3000;
const minute = 60_000;

/** The driver's conversations, the latest first, and the button for a new one. */
export function ConversationList() {
  const t = useTranslate();
  const dispatch = useDispatch<AppDispatch>();
  const navigation = useChatNavigation();
  const groups = useChatState((chat) => chat.groups);
  const [isAtTop, setAtTop] = useState(true);
  const [hasFailedToOpen, setFailedToOpen] = useState(false);
  const showsUnreadToast = useUnreadToast();
  const clock = useMinuteClock();

  const open = useCallback(
    (item: ConversationItem) => {
      if (dispatch(warnOfLostSession())) return;
      if (String(getConversationId(item)) === 'undefined') return setFailedToOpen(true);
      dispatchConversationDetailsFromID(item);
      showChatPage(navigation);
    },
    [dispatch, navigation],
  );
  useRequestedConversation();

  return (
    <View style={messagingListStyles.page}>
      <FlatList
        testID="conversationList"
        data={groups}
        extraData={clock}
        keyExtractor={({ conversation_id }) => conversation_id}
        renderItem={({ item }) =>
          item.message === gdpr.deleted_message ? null : (
            <ConversationListItem item={item} clock={clock} onPress={open} />
          )
        }
        ListEmptyComponent={NoConversations}
        contentContainerStyle={[messagingListStyles.listContent, groups.length > 0 && styles.clearOfButton]}
        bounces={false}
        scrollEventThrottle={50}
        onScroll={({ nativeEvent }) => setAtTop(nativeEvent.contentOffset.y <= conversationRowHeight / 2)}
      />
      <MessagingFab
        text="messaging2point0.action.newChat"
        placeholder="New Chat"
        icon="add"
        variant={isAtTop ? 'extended' : 'rounded'}
        onPress={() => dispatch(warnOfLostSession()) || navigation.navigate(PageNames.ContactPage)}
      />
      <PageSnackbar
        testID="setSnackBarOpen"
        open={hasFailedToOpen || showsUnreadToast}
        message={
          hasFailedToOpen
            ? t('messaging2point0.message.error.loading', 'An error occurred while loading.Please try again')
            : t('messaging2point0.message.info.markedUnread', 'Marked as unread')
        }
        onClose={() => {
          setFailedToOpen(false);
          dispatch(messagingV2Actions.hideUnreadToast());
        }}
      />
    </View>
  );
}

/** Opens the conversation of a tapped notification, as soon as the list has it. */
function useRequestedConversation(): void {
  const dispatch = useDispatch<AppDispatch>();
  const navigation = useChatNavigation();
  const store = useStore<RootState>();
  const requested = useChatState(({ conversationId, conversationPageID, groups }) => {
    if (!conversationId || conversationPageID !== PageIds.Conversations) return undefined;
    const id = getUserIdFromJid(conversationId);
    return groups.some(({ conversation_id }) => conversation_id === id) ? id : undefined;
  });

  useEffect(() => {
    if (store.getState().conversations.conversationId) return;
    // The driver may have tapped the notification before the app was running.
    void attempt('requested conversation', async () => {
      const id = await keyValueStore.getItem(CONVERSATION_TO_OPEN);
      if (id) dispatch(messagingV2Actions.setConversationId(id));
    });
  }, [store, dispatch]);

  useEffect(() => {
    if (!requested) return;
    dispatch(messagingV2Actions.resetUnreadCount(requested));
    if (!dispatch(warnOfLostSession())) {
      void navigateToSpecificConversation(requested);
      showChatPage(navigation);
    }
    dispatch(messagingV2Actions.setConversationId(null));
  }, [requested, navigation, dispatch]);
}

function useUnreadToast(): boolean {
  const dispatch = useDispatch();
  const isShown = useChatState(({ showUnreadToast }) => showUnreadToast);
  useEffect(() => {
    if (!isShown) return;
    const timer = setTimeout(() => dispatch(messagingV2Actions.hideUnreadToast()), toastTime);
    return () => clearTimeout(timer);
  }, [isShown, dispatch]);
  return isShown;
}

/** A number that changes every minute while the list is on view: "Now" must not stay "Now". */
function useMinuteClock(): number {
  const isFocused = usePageFocus();
  const [clock, setClock] = useState(0);
  useEffect(() => {
    if (!isFocused) return;
    const tick = () => setClock(Date.now());
    tick();
    const timer = setInterval(tick, minute);
    return () => clearInterval(timer);
  }, [isFocused]);
  return clock;
}

function NoConversations() {
  const t = useTranslate();
  const dispatch = useDispatch();
  const hasFailed = useChatState(({ isMessagingAPIFailed }) => isMessagingAPIFailed);
  const reload = () => {
    dispatch(messagingV2Actions.sdkDataSyncState(false, syncTypes.sdkApiFailed));
    void attempt('login', messagingLogin);
  };
  if (hasFailed) return <MessagingErrorState connectionFailed onRetryAction={reload} />;
  return (
    <MessagingEmptyState
      title={t('messaging2point0.message.info.title.noConversation', 'No conversations yet')}
      subtitle={t(
        'messaging2point0.message.info.subtitle.noConversation',
        'Tap ‘New chat’ to start a conversation',
      )}
      icon="message"
      parentComponentReference={PageNames.Conversations}
    />
  );
}

interface MessagingFabProps {
  /** The key of the button's label. `placeholder` is its English text. */
  text: string;
  placeholder: string;
  variant: 'extended' | 'rounded';
  icon: string;
  onPress: () => void;
}

function MessagingFab({ text, placeholder, variant, icon, onPress }: MessagingFabProps) {
  const t = useTranslate();
  return (
    <View testID="MessagingFabView" style={styles.button}>
      <Fab
        testID={`fab-${text}`}
        color="primary"
        variant={variant}
        extendedText={t(text, placeholder)}
        icon={<Icon>{icon}</Icon>}
        onPress={onPress}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  button: { position: 'absolute', end: 16, bottom: 16 },
  clearOfButton: { paddingBottom: 88 },
});
