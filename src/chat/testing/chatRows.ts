import type { ChatRow, ConversationRow } from '../state/chatTypes';

/** A text that Dana has written and the driver has read. */
export const chatRow = (msg_id: string, fields: Partial<ChatRow> = {}): ChatRow => ({
  msg_id,
  conversation_id: 'dana',
  chat_type: 'chat',
  created_at: '2024-03-05 10:00:00',
  from_id: 'dana',
  msg_status: 2,
  msg_type: 'text',
  view_file: 0,
  ...fields,
});

export const conversationRow = (
  conversation_id: string,
  fields: Partial<ConversationRow> = {},
): ConversationRow => ({
  conversation_id,
  chat_type: 'chat',
  ...fields,
});
