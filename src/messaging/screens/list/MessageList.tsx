import { FlashList, type ListRenderItem } from '@shopify/flash-list';
import { Typography } from 'component-kit/basics/Typography';
import { useTranslate } from 'component-kit/i18n/TranslateContext';
import { ScrollDown } from 'component-kit/indicators/ScrollDown';
import { useTheme } from 'component-kit/themes/useTheme';
import { type Ref, useEffect, useEffectEvent, useImperativeHandle, useMemo, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useDispatch } from 'react-redux';
import { useTimeZone } from '@/core/store/selectors';
import type { AppDispatch, AppThunk } from '@/core/store/storeTypes';
import { getDividerDateFormat } from '@/core/utils/dateTimeUtils';
import { isInbox, type Message } from '@/messaging/state/Message';
import { messagingActions } from '@/messaging/state/messagingActions';
import { updateInboxReadStatus } from '@/messaging/state/messagingUtils';
import { currentAppState, onAppStateChange } from '@/platform/lifecycle/appState';
import { useChange, useMessaging } from '../useMessaging';
import { MessageRow } from './MessageRow';
import { edges, useListPlace } from './useListPlace';

export interface MessageListHandle {
  scrollToUnread(): void;
}

interface MessageListProps {
  ref: Ref<MessageListHandle>;
  /** Newest first; at least one. */
  messages: readonly Message[];
  /**
   * Whether this is the list of all messages, for which the state has counts and positions, and not that of the
   * favourites.
   */
  isAll: boolean;
  isAway: boolean;
  onAway: (isAway: boolean) => void;
  onOptions: (message: Message) => void;
  onScrollDown: () => void;
}

/** Room below the newest message, for the floating button. */
const roomForButton = 64;
/** Distance in points at which the list still counts as being at its end. */
const slack = 4;
const keptPlace = {
  startRenderingFromBottom: true,
  autoscrollToBottomThreshold: 0.1,
  animateAutoScrollToBottom: false,
};
const anyPart = { viewAreaCoveragePercentThreshold: 1, minimumViewTime: 0 };

/** The messages, with the newest at the bottom. Those that the driver has had on view count as read. */
export function MessageList({
  ref,
  messages,
  isAll,
  isAway,
  onAway,
  onOptions,
  onScrollDown,
}: MessageListProps) {
  const dispatch = useDispatch<AppDispatch>();
  const isSearching = useMessaging('toggleSearchIsVisible');
  const searchWord = useMessaging('searchText');
  const hit = useMessaging('searchData')[useMessaging('currentSearchIndex') ?? 0];
  const newMessages = useMessaging('newMessages');
  const oldestUnread = useMessaging('newMessageBannerCount') - 1;
  const firstNew = useMessaging('newFocusMessageCount') - 1;
  const target = useMessaging('messageIndex');
  const oldestFirst = useMemo(() => [...messages].reverse(), [messages]);
  const [topIndex, setTopIndex] = useState<number>();
  const isMarking = useRef(false);
  const [start] = useState(() => {
    const wanted = (isAll ? target : undefined) ?? hit;
    if (wanted !== undefined && wanted < messages.length) return { position: wanted, edge: edges.middle };
    return isAll && oldestUnread > 0 ? { position: oldestUnread, edge: edges.bottom } : undefined;
  });

  const place = useListPlace(messages.length, ({ distance, newest }) => {
    onAway(isAll && distance > slack);
    const seen = messages[newest];
    if (!seen || isMarking.current || currentAppState() !== 'active') return;
    isMarking.current = true;
    void dispatch(markAsRead(seen)).finally(() => {
      isMarking.current = false;
    });
  });
  const { isLoaded, awaitRest, scrollTo, scrollToEnd } = place;
  const isLit = useBlink(isAll && isLoaded && target !== undefined);

  const scrollToUnread = () =>
    void (isAll && oldestUnread > 0 ? scrollTo(oldestUnread, edges.top, true) : scrollToEnd());
  useImperativeHandle(ref, () => ({ scrollToUnread }));

  const showHit = () => {
    if (hit === undefined || hit >= messages.length) return;
    void scrollTo(hit, edges.middle, true, 'SearchScroll');
    dispatch(messagingActions.updateSearchProgress(false));
  };
  useChange(isLoaded, () => void (start ? scrollTo(start.position, start.edge, false) : scrollToEnd()));
  useChange(hit, showHit);
  useChange(messages, awaitRest);
  useChange(messages[0]?.id, () => {
    const isJustWritten = messages[0]?.messageId === null && !isInbox(messages[0]);
    if (isJustWritten && newMessages === 0) void scrollToEnd();
  });
  const lookAgain = useEffectEvent(awaitRest);
  useEffect(() => onAppStateChange(() => lookAgain()), []);

  const renderItem: ListRenderItem<Message> = ({ item, index }) => {
    const position = messages.length - 1 - index;
    return (
      <MessageRow
        message={item}
        timeBefore={oldestFirst[index - 1]?.createDatetime}
        isFirstNew={isAll && position === firstNew}
        isHit={position === hit}
        isLit={isLit && position === target}
        searchWord={searchWord}
        onOptions={onOptions}
      />
    );
  };
  return (
    <>
      <DateHeader
        time={(oldestFirst[topIndex ?? -1] ?? messages[0])?.createDatetime}
        isRaised={Boolean(topIndex)}
      />
      <FlashList
        {...place.listProps}
        testID="messageList"
        data={oldestFirst}
        initialScrollIndex={start && messages.length - 1 - start.position}
        style={start && !isLoaded ? styles.unplaced : undefined}
        keyExtractor={keyOf}
        renderItem={renderItem}
        maintainVisibleContentPosition={keptPlace}
        viewabilityConfig={anyPart}
        onViewableItemsChanged={({ viewableItems: [top] }) => setTopIndex(top?.index ?? undefined)}
        ListFooterComponent={isSearching ? null : Room}
        keyboardShouldPersistTaps="handled"
        bounces={false}
      />
      <ScrollDown
        size="small"
        visible={isAway && !isSearching}
        isBadge={newMessages > 0}
        badgeContent={newMessages > 0 ? String(newMessages) : undefined}
        onPress={() => {
          onScrollDown();
          scrollToUnread();
        }}
        containerStyle={styles.scrollDown}
      />
    </>
  );
}

const keyOf = ({ id }: Message) => String(id);

const Room = () => <View style={styles.room} />;

/** Marks the message and all earlier ones as read. */
function markAsRead({ id }: Message): AppThunk<Promise<void>> {
  return async (dispatch, getState) => {
    const { messages, newMessages } = getState().messagingReducer;
    const position = newMessages > 0 ? messages.findIndex((message) => message.id === id) : -1;
    if (position >= 0) await dispatch(updateInboxReadStatus(position, messages));
  };
}

/** The day of the topmost bubble. With `isRaised`, casts a shadow on the older ones beneath it. */
function DateHeader({ time, isRaised }: { time?: string; isRaised: boolean }) {
  const t = useTranslate();
  const { background, text } = useTheme().colors.palette;
  const timeZone = useTimeZone();
  return (
    <View style={[styles.header, { backgroundColor: background.paper }, isRaised && styles.raised]}>
      <Typography testID="messageListDate" variant="body2" style={{ color: text.secondary }}>
        {time && getDividerDateFormat(t, time, timeZone)}
      </Typography>
    </View>
  );
}

const flips = 4;
/** Milliseconds. */
const flipTime = 350;

/** Blinks twice when the driver has arrived at the message that he went to. */
function useBlink(isDue: boolean): boolean {
  const dispatch = useDispatch();
  const [flip, setFlip] = useState(0);
  useEffect(() => {
    if (!isDue) return;
    let count = 0;
    const timer = setInterval(() => {
      setFlip(++count % flips);
      if (count >= flips) dispatch(messagingActions.updateGoToMessageIndex());
    }, flipTime);
    return () => {
      clearInterval(timer);
      // Also clears the position if the driver leaves meanwhile: the list must not jump there when it is next opened.
      dispatch(messagingActions.updateGoToMessageIndex());
    };
  }, [dispatch, isDue]);
  return isDue && flip % 2 === 0;
}

const styles = StyleSheet.create({
  header: { alignItems: 'flex-start', paddingHorizontal: 16, paddingVertical: 8, zIndex: 1 },
  raised: { boxShadow: '0 3px 4px -1px rgba(0, 0, 0, 0.2)' },
  unplaced: { opacity: 0 },
  room: { height: roomForButton },
  // Leaves room for the floating button and a snackbar of two lines.
  scrollDown: { bottom: 148, end: 22, paddingEnd: 0 },
});
