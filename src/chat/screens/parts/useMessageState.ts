import { MessageState } from 'component-kit/chat/messageTypes';
import { useSelector } from 'react-redux';
import { getMessageStatus } from '@/chat/display/messageLabels';
import { messageIdsOf } from '@/chat/formats/messageFormats';
import { isChatReachable } from '@/chat/state/chatUser';
import type { RootState } from '@/core/store/storeTypes';

/**
 * How far a message has come. An unsent message waits for its next try, which comes by itself. It is shown as failed
 * only when the service has refused it while connected: then a tap can help.
 */
export function useMessageState({
  msg_id,
  msg_status,
}: {
  msg_id?: string;
  msg_status?: number;
}): MessageState {
  const state = getMessageStatus(msg_status);
  const hasFailed = state === MessageState.FAILED;
  const isRefused = useSelector(
    (root: RootState) =>
      hasFailed &&
      isChatReachable(root) &&
      root.conversations.queue.some(
        (item) => item.isRefused && messageIdsOf(item.params).some((id) => id === msg_id),
      ),
  );
  return hasFailed && !isRefused ? MessageState.WAITING : state;
}
