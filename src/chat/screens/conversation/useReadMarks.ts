import { useCallback, useEffect, useState } from 'react';
import { useSelector } from 'react-redux';
import { getReadParams } from '@/chat/display/messageLabels';
import { messagingInstance } from '@/chat/service/messagingInstance';
import { getLoginId, isChatReachable } from '@/chat/state/chatUser';
import { currentAppState, onAppStateChange } from '@/platform/lifecycle/appState';
import { attempt, useDelay } from '../parts/chatHooks';
import { type MessageRow, unreadIdsOf } from './messageRows';

/** Milliseconds for which a message has to stand on the screen: one that flies past is not read. */
const readingTime = 500;

/**
 * Reports received messages as read. The returned function takes the rows that are whole on the screen, whenever they
 * may have changed.
 */
export function useReadMarks(): (rows: readonly MessageRow[]) => void {
  const delay = useDelay(readingTime);
  const isReachable = useSelector(isChatReachable);
  const [marks] = useState(() => ({
    onView: [] as readonly MessageRow[],
    awaited: '',
    reported: new Set<string>(),
  }));

  const watch = useCallback(
    (rows: readonly MessageRow[]) => {
      marks.onView = rows;
      // While the app is not in front, nobody reads.
      const unread = (currentAppState() === 'active' ? rows : []).flatMap((row) =>
        unreadIdsOf(row, getLoginId()).flatMap((id) =>
          row.message && !marks.reported.has(id) ? [getReadParams(id, row.message)] : [],
        ),
      );
      const awaited = unread.map(({ msgId }) => msgId).join();
      if (awaited === marks.awaited) return;
      marks.awaited = awaited;
      delay.start(() => {
        for (const mark of unread) {
          marks.reported.add(mark.msgId);
          void attempt('markAsRead', () => messagingInstance.markAsRead(mark));
        }
      });
    },
    [marks, delay],
  );

  useEffect(() => onAppStateChange(() => watch(marks.onView)), [marks, watch]);
  useEffect(() => {
    if (!isReachable) return;
    // A report from the moment when the connection broke may not have arrived.
    marks.reported.clear();
    marks.awaited = '';
    watch(marks.onView);
  }, [isReachable, marks, watch]);

  return watch;
}
