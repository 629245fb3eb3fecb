/** How the driver hears of a message whose conversation is not on view: by the snack bar or a notification. */
import { appConstants } from '@/core/constants/appConstants';
import { getNotificationMessage } from '@/core/notifications/chatNotificationText';
import { defaultConfiguration, pushMessageTypes } from '@/core/notifications/notificationConstants';
import { PushNotificationManager } from '@/core/notifications/PushNotificationManager';
import { store } from '@/core/store/store';
import {
  getDeliveredNotifications,
  removeDeliveredNotifications,
} from '@/platform/notifications/localNotifications';
import { chatLog } from '../chatLog';
import { getUserIdFromJid } from '../formats/chatAddresses';
import { unreadCountOf } from '../state/chatListUpdaters';
import type { ConversationRow } from '../state/chatTypes';
import { chatState } from '../state/chatUser';
import { messagingV2Actions } from '../state/messagingV2Actions';
import type { ChatMessage } from '../state/serviceTypes';

/** The count of the conversation with this id, or of the open one if there is no id. */
export function getActiveConversationUnreadCount(
  id: string | null | undefined,
  conversations: readonly ConversationRow[],
  activeGroup: { group: { id: string } },
): number {
  const wanted = id || activeGroup.group.id;
  return unreadCountOf(conversations.find(({ conversation_id }) => conversation_id === wanted));
}

export function showNewMessageSnackBar({
  fromUserId,
  msgBody,
}: Pick<ChatMessage, 'fromUserId' | 'msgBody'>): void {
  const senders = chatState().inComingMessages;
  if (senders.some(({ conversation_id }) => conversation_id === fromUserId)) {
    updateNewMessagesCount(fromUserId, true);
    return;
  }
  const sender = { conversation_id: fromUserId, count: 1, nickName: msgBody.nickName };
  store.dispatch(messagingV2Actions.inComingMessages([...senders, sender]));
}

/** A sender whose messages are all recalled stays with a count of 0 until the snack bar drops the entry. */
export function updateNewMessagesCount(id: string, increase: boolean): void {
  const senders = chatState().inComingMessages;
  if (!senders.some(({ conversation_id }) => conversation_id === id)) return;
  const counted = senders.map((sender) =>
    sender.conversation_id === id
      ? { ...sender, count: Math.max(0, sender.count + (increase ? 1 : -1)) }
      : sender,
  );
  store.dispatch(messagingV2Actions.inComingMessages(counted));
}

/** Shows the message's notification, unless a push has shown it already. */
export async function isNotificationPresentForMessage(message: ChatMessage): Promise<void> {
  const shown = await getDeliveredNotifications();
  if (!shown.some(({ userInfo }) => userInfo?.message_id === message.msgId))
    await showNotificationForNewMessage(message);
}

export function showNotificationForNewMessage(message: ChatMessage): Promise<void> {
  const { msgId, msgBody, fromUserJid } = message;
  return PushNotificationManager.showLocalNotification({
    ...defaultConfiguration,
    ignoreInForeground: false,
    title: appConstants.chatType.newMessage,
    message: getNotificationMessage(msgBody.message_type, msgBody.nickName, msgBody.message),
    group: getUserIdFromJid(fromUserJid),
    tag: msgId,
    userInfo: {
      to_jid: message.toUserJid,
      msgId,
      messageType: msgBody.message_type,
      type: pushMessageTypes.conversations,
      user_jid: fromUserJid,
      chat_type: message.chatType,
      message_id: msgId,
      push_from: appConstants.pushFrom.localMF,
    },
  });
}

/** Never rejects. */
export async function clearReadMessageNotification(conversationId: string | null | undefined): Promise<void> {
  if (!conversationId) return;
  try {
    const shown = await getDeliveredNotifications();
    await removeDeliveredNotifications(
      shown
        .filter(({ userInfo }) => getUserIdFromJid(String(userInfo?.user_jid ?? '')) === conversationId)
        .map(({ id }) => id),
    );
  } catch (error) {
    chatLog.debug('clearReadMessageNotification | exception ', error);
  }
}
