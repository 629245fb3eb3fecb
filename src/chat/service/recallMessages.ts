import type { ChatResult } from '../client/ChatClient';
import { getUserIdFromJid } from '../formats/chatAddresses';
import { MessageType, messageStatusCode } from '../state/chatCodes';
import { chatState } from '../state/chatUser';
import { withdraw } from '../traffic/sending';
import { deleteChat } from '../traffic/serviceCalls';
import { handleUnsend } from './messageEvents';

/**
 * Recalls messages of the open conversation. Sent ones go from the device when the service reports the recall. Unsent
 * ones go at once, since the service would never report them.
 */
export async function recallMessages(jid: string, msgIds: readonly string[]): Promise<ChatResult> {
  const unsent = chatState()
    .activeGroup.chats.filter(({ msg_id, msg_status }) => msgIds.includes(msg_id) && isUnsent(msg_status))
    .map(({ msg_id }) => msg_id);
  if (unsent.length > 0) {
    withdraw(unsent);
    await handleUnsend({
      msgType: MessageType.UNSEND,
      fromUserId: getUserIdFromJid(jid),
      msgId: unsent.join(),
    });
  }
  // Unsent messages, too: the service may have them, and only its answer was lost.
  return deleteChat(jid, msgIds);
}

const isUnsent = (status: number) =>
  status === messageStatusCode.FAILED || status === messageStatusCode.SENDING;
