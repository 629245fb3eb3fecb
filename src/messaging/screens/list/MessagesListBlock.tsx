import { useTranslate } from 'component-kit/i18n/TranslateContext';
import { Icon } from 'component-kit/icons/Icon';
import { EmptyState } from 'component-kit/layout/EmptyState';
import { useTheme } from 'component-kit/themes/useTheme';
import { useCallback, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useDispatch, useStore } from 'react-redux';
import { ReadOutLoudDialog } from '@/core/speech/ReadOutLoudDialog';
import { readAloud, stopReading } from '@/core/speech/speakText';
import type { AppDispatch, RootState } from '@/core/store/storeTypes';
import type { Message } from '@/messaging/state/Message';
import { messagingTabs } from '@/messaging/state/messageConstants';
import { messagingActions } from '@/messaging/state/messagingActions';
import { searchMessage } from '@/messaging/state/messagingUtils';
import { isSignOutProfileEnabled } from '@/signin/signout/isSignOutProfileEnabled';
import { useCanReadAloud, useChange, useMessaging } from '../useMessaging';
import { ListSnackbar } from './ListSnackbar';
import { MessageList, type MessageListHandle } from './MessageList';
import { TextBubbleOptions } from './TextBubbleOptions';

interface MessagesListBlockProps {
  tab: keyof typeof messagingTabs;
  isOnView: boolean;
  /** Newest first. */
  messages: readonly Message[];
  onScrolled?: (variant: 'round' | 'extended') => void;
  /** Called when the driver has touched the list, or anything on it. */
  onSelectClose?: () => void;
  onReplyPress: () => void;
  /** Opens the tab with all messages, from that of the favourites. */
  onShowMessages?: () => void;
}

/** The messages of one tab, and what the driver can do with them. */
export function MessagesListBlock({
  tab,
  isOnView,
  messages,
  onScrolled,
  onSelectClose,
  onReplyPress,
  onShowMessages,
}: MessagesListBlockProps) {
  const dispatch = useDispatch<AppDispatch>();
  const store = useStore<RootState>();
  const { paper } = useTheme().colors.palette.background;
  const isAll = tab === 'messages';
  const isCurrentTab = useMessaging('tabIndex') === messagingTabs[tab];
  const searchText = useMessaging('searchText');
  const lastSyncTime = useMessaging('lastSyncTime');
  const list = useRef<MessageListHandle>(null);
  const [isAway, setAway] = useState(false);
  const [selectedId, setSelectedId] = useState<number>();
  const selected = selectedId === undefined ? undefined : messages.find(({ id }) => id === selectedId);
  const reading = useReading();

  const showOptions = useCallback(
    ({ id }: Message) => {
      isSignOutProfileEnabled();
      if (!store.getState().messagingReducer.toggleSearchIsVisible) setSelectedId(id);
    },
    [store],
  );
  const touch = () => {
    dispatch(messagingActions.updateMenuVisible(false));
    onSelectClose?.();
  };
  useChange(selectedId, () => selectedId !== undefined && touch());
  useChange(isAway, () => onScrolled?.(isAway ? 'round' : 'extended'));
  useChange(isOnView, () => {
    setSelectedId(undefined);
    setAway(false);
  });
  useChange(messages, () => {
    if (isOnView && searchText) dispatch(searchMessage(searchText, false, messages, messagingTabs[tab]));
  });

  return (
    <View
      testID={`${tab}Tab`}
      style={[styles.block, { backgroundColor: paper }]}
      // Called only for touches that no button has taken. Buttons would otherwise move away under the finger.
      onStartShouldSetResponder={() => {
        touch();
        return false;
      }}
    >
      {messages.length === 0 && <NoMessages isAll={isAll} />}
      {messages.length > 0 && isOnView && (
        // A hidden list cannot measure its rows, and a sync gives them new ids. So both make a new list, which opens at
        // the unread messages.
        <MessageList
          key={lastSyncTime}
          ref={list}
          messages={messages}
          isAll={isAll}
          isAway={isAway}
          onAway={setAway}
          onOptions={showOptions}
          onScrollDown={touch}
        />
      )}
      {isCurrentTab && (
        <ListSnackbar
          missesNews={isAway || !isAll}
          onViewNews={onShowMessages ?? (() => list.current?.scrollToUnread())}
        />
      )}
      {selected && (
        <TextBubbleOptions
          messageContent={selected}
          onClose={() => setSelectedId(undefined)}
          onReadAloud={() => reading.start(selected)}
          onReplyPress={onReplyPress}
          onShowMessages={onShowMessages}
        />
      )}
      <ReadOutLoudDialog {...reading.dialog} />
    </View>
  );
}

function useReading() {
  const [message, setMessage] = useState<Message>();
  const [isSpeaking, setSpeaking] = useState(true);
  const close = () => setMessage(undefined);
  useChange(useCanReadAloud(), () => {
    if (message) stopReading();
    close();
  });
  return {
    start(chosen: Message) {
      setMessage(chosen);
      setSpeaking(true);
      readAloud(chosen.message.txt ?? '', () => setSpeaking(false));
    },
    dialog: {
      isShowTtsDialog: message !== undefined,
      messageContent: message,
      isSpeaking,
      setSpeaking,
      setShowTtsDialog: close,
    },
  };
}

function NoMessages({ isAll }: { isAll: boolean }) {
  const t = useTranslate();
  return (
    <EmptyState
      color="info"
      icon={<Icon>{isAll ? 'message' : 'star-border'}</Icon>}
      title={
        isAll
          ? t('messagingPage.messageEmptyState', 'No messages')
          : t('messagingPage.favoriteEmptyState', 'No favorites messages')
      }
      containerStyle={styles.empty}
    />
  );
}

const styles = StyleSheet.create({
  block: { flex: 1, overflow: 'hidden' },
  empty: { flex: 1, justifyContent: 'center' },
});
