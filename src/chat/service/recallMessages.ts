import type { ChatResult } from '../client/ChatClient';
import { getUserIdFromJid } from '../formats/chatAddresses';
import { MessageType, messageStatusCode } from '../state/chatCodes';
import { chatState } from '../state/chatUser';
import { withdraw } from '../traffic/sending';
import { deleteChat } from '../traffic/serviceCalls';
import { handleUnsend } from './messageEvents';

/**
 * Takes messages of the open conversation back. They go from the device when the service reports it; of those that have
 * not reached the service it would never speak.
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
  // Also those: the service may have them, and only its answer was lost.
  return deleteChat(jid, msgIds);
}

const isUnsent = (status: number) =>
  status === messageStatusCode.FAILED || status === messageStatusCode.SENDING;
