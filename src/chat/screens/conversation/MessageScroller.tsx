import { FlashList, type FlashListRef } from '@shopify/flash-list';
import { type ReactElement, type Ref, useCallback, useImperativeHandle, useRef, useState } from 'react';
import { useDispatch } from 'react-redux';
import type { ChatRow } from '@/chat/state/chatTypes';
import { messagingV2Actions } from '@/chat/state/messagingV2Actions';
import type { AppDispatch, AppThunk } from '@/core/store/storeTypes';
import { useDelay } from '../parts/chatHooks';
import { DateChip } from '../parts/notices';
import { getMessageIndex, type MessageRow } from './messageRows';
import { useReadMarks } from './useReadMarks';

export interface MessageScrollerHandle {
  /**
   * Scrolls to the message, or to the newest one if there is none with this id. `place`: from 0, the top of the screen,
   * to 1.
   */
  scrollToMessage(id?: string | null, place?: number): void;
}

/** A message, and the distance of its upper edge from that of the list. */
export interface ListPlace {
  id: string;
  offset: number;
}

interface MessageScrollerProps {
  ref: Ref<MessageScrollerHandle>;
  rows: readonly MessageRow[];
  /** Whether messages on the screen count as read. */
  isRead: boolean;
  /** Where the list opens; absent for the newest message. */
  start?: ListPlace;
  renderMessage: (message: ChatRow, index: number) => ReactElement;
  header?: ReactElement;
  /** Gets the driver's place in the list; nothing at the newest message. */
  onPlace: (place: ListPlace | undefined) => void;
}

const keepPlace = {
  startRenderingFromBottom: true,
  autoscrollToBottomThreshold: 0.1,
  // If a second message came during an animated scroll, the list would be too far from its end to follow.
  animateAutoScrollToBottom: false,
};
const scrollRest = 500;
/** Up to this distance from the newest message, the driver does not count as reading older ones. */
const awayFromEnd = 20;

/**
 * The list of messages. Draws only the rows on and near the screen, so that a conversation of years costs no more than
 * one of a day.
 */
export function MessageScroller({
  ref,
  rows,
  isRead,
  start,
  renderMessage,
  header,
  onPlace,
}: MessageScrollerProps) {
  const dispatch = useDispatch<AppDispatch>();
  const list = useRef<FlashListRef<MessageRow>>(null);
  const journeys = useRef(0);
  const [topsAtEnd] = useState(() => new Set<number>());
  const afterScrolling = useDelay(scrollRest);
  const watchRows = useReadMarks();
  const [first] = useState(() => ({
    index: getMessageIndex(rows, start?.id),
    viewOffset: -(start?.offset ?? 0),
  }));

  useImperativeHandle(ref, () => ({
    scrollToMessage(id, viewPosition = 0.5) {
      const journey = ++journeys.current;
      const listIfWanted = () => (journey === journeys.current ? list.current : null);
      if (getMessageIndex(rows, id) < 0) list.current?.scrollToEnd({ animated: true });
      else void travel(listIfWanted, id, viewPosition);
    },
  }));

  /**
   * Keeps the list at its end when the last row grows. The list itself does that only when it has not moved for a
   * while, so not while it opens.
   */
  const stayAtEnd = ({ top, distanceToEnd }: { top: number; distanceToEnd: number }) => {
    if (distanceToEnd === 0) return void topsAtEnd.add(top);
    const hasEndMovedAway = topsAtEnd.has(top);
    topsAtEnd.clear();
    if (hasEndMovedAway)
      list.current?.scrollToOffset({
        offset: top + distanceToEnd,
        animated: false,
        skipFirstItemOffset: false,
      });
  };
  const look = () => {
    const view = list.current && readView(list.current, rows);
    if (!view) return;
    stayAtEnd(view);
    watchRows(isRead ? view.wholeRows : []);
    // While messages are awaited, the list may follow its end late. Only the driver himself has then left it.
    const isAway = view.distanceToEnd > awayFromEnd && (isRead || journeys.current > 0);
    onPlace(isAway ? view.place : undefined);
    afterScrolling.start(() => dispatch(noteDistance(view.distanceToEnd)));
  };
  const renderItem = useCallback(
    ({ item, index }: { item: MessageRow; index: number }) =>
      item.message ? renderMessage(item.message, index) : <DateChip title={item.day} chatFromTop />,
    [renderMessage],
  );

  return (
    <FlashList
      ref={list}
      testID="messageList"
      data={rows}
      keyExtractor={keyOf}
      getItemType={kindOf}
      renderItem={renderItem}
      ListHeaderComponent={header}
      initialScrollIndex={first.index < 0 ? undefined : first.index}
      initialScrollIndexParams={first.index < 0 ? undefined : first}
      maintainVisibleContentPosition={keepPlace}
      bounces={false}
      keyboardShouldPersistTaps="handled"
      // Once the driver scrolls himself, the list no longer travels to a message.
      onScrollBeginDrag={() => void journeys.current++}
      onScroll={look}
      onLoad={look}
      onCommitLayoutEffect={look}
    />
  );
}

const keyOf = ({ key }: MessageRow) => key;
const kindOf = ({ message }: MessageRow) => message?.msg_type ?? 'day';

/** Tries to reach a message. Every change of the list on the way may cost one. */
const mostTries = 8;
const nextFrame = () => new Promise((resolve) => requestAnimationFrame(resolve));

/**
 * Scrolls to a message. A list at its end follows that end, one frame after its size or its rows have changed. On a
 * busy device this frame comes when the scroll has begun, and takes the list back. It then jumps to the message.
 */
async function travel(
  listIfWanted: () => FlashListRef<MessageRow> | null,
  id: string | null | undefined,
  viewPosition: number,
): Promise<void> {
  for (let tries = 0; tries < mostTries; tries++) {
    const animated = tries === 0;
    const list = listIfWanted();
    const rows = list?.props.data ?? [];
    const index = getMessageIndex(rows, id);
    if (!list || index < 0) return;
    if (!animated && readView(list, rows)?.wholeRows.some((row) => row === rows[index])) return;
    await list.scrollToIndex({ index, viewPosition, animated });
    // In the first frame the list may be taken back to its end; its position is right only in the second.
    await nextFrame();
    await nextFrame();
  }
}

/** In pixels: heights are rounded on the way to the screen. */
const tolerance = 2;

/** What the list shows; nothing before its layout. */
function readView(list: FlashListRef<MessageRow>, rows: readonly MessageRow[]) {
  if (!list.getLayout(0)) return undefined;
  const { height } = list.getWindowSize();
  const above = list.getFirstItemOffset();
  const lowestTop = Math.max(-above, list.getChildContainerDimensions().height - height);
  // The list reports the offset that it was told to scroll to, even if it could not go so far.
  const top = Math.min(list.getAbsoluteLastScrollOffset() - above, lowestTop);
  let first = Math.max(0, Math.min(list.computeVisibleIndices().startIndex, rows.length - 1));
  while (first > 0 && (list.getLayout(first)?.y ?? 0) > top) first--;

  const wholeRows: MessageRow[] = [];
  let place: ListPlace | undefined;
  for (let index = first; index < rows.length; index++) {
    const [row, layout] = [rows[index], list.getLayout(index)];
    if (!layout || layout.y >= top + height) break;
    if (!row?.message) continue;
    place ??= { id: row.message.msg_id, offset: layout.y - top };
    const shown = Math.min(layout.y + layout.height, top + height) - Math.max(layout.y, top);
    // A message that is higher than the screen counts when it fills the screen.
    if (shown > 0 && shown >= Math.min(layout.height, height) - tolerance) wholeRows.push(row);
  }
  const distance = lowestTop - top;
  return { top, wholeRows, place, distanceToEnd: distance < tolerance ? 0 : Math.round(distance) };
}

/** Notes how far the driver is from the newest message: only at the end does he see a message that arrives. */
export const noteDistance =
  (distance: number): AppThunk =>
  (dispatch, getState) => {
    const stored = getState().conversations.chatScrollOffsetPosition;
    const position = distance > awayFromEnd ? -1 : distance;
    if (position === stored || (position > 0 && position < awayFromEnd)) return;
    if (position === 0) dispatch(messagingV2Actions.newUnreadMessages({}, true));
    dispatch(messagingV2Actions.updateScrollOffset(position));
  };
