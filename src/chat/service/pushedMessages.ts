import { getSecret } from '@/platform/storage/secureStore';
import { logOutcome } from '../chatLog';
import type { DecryptedMessage } from '../client/ChatClient';
import { chatClient } from '../client/currentClient';
import { USER_TOKEN } from '../state/chatCodes';
import { getLoginUser } from '../state/chatUser';

export interface ChatPushData {
  chat_type?: string;
  user_jid?: string;
  message_id?: string;
  to_jid?: string;
}

/** Replaces a pushed message that cannot be decrypted. */
export function defaultMessageObject(data: ChatPushData): DecryptedMessage {
  return { nickName: '', message: '', toUserJid: data.to_jid, msgId: data.message_id, message_type: '' };
}

export async function getDecryptedMessage(data: ChatPushData): Promise<DecryptedMessage> {
  const result = await chatClient().decryptMessage({
    chatType: data.chat_type,
    fromUserJid: data.user_jid,
    messageId: data.message_id,
    toUserJid: data.to_jid,
    // The state may have no token yet: a push can come before the saved state is back.
    userToken: getLoginUser().token || (await getSecret(USER_TOKEN)),
  });
  return (logOutcome('decryptMessage', result) && result.data) || defaultMessageObject(data);
}
