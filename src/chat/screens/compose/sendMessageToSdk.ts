import { messagingInstance } from '@/chat/service/messagingInstance';
import {
  ChatMessageDirection,
  Media,
  MessageBodyType,
  messageStatusCode,
  UserRole,
} from '@/chat/state/chatCodes';
import type {
  Attachment,
  ConversationItem,
  PickedDocument,
  PickedPicture,
  ReplyDraft,
  SendRequest,
} from '@/chat/state/chatTypes';
import { type ConversationsState, defaultSendState } from '@/chat/state/conversationsState';
import { messagingV2Actions } from '@/chat/state/messagingV2Actions';
import { getUploadImageFiles } from '@/chat/traffic/uploads';
import { store } from '@/core/store/store';
import { newUuid } from '@/core/utils/uuid';
import type { PreviewFile } from '../parts/chatStack';

/**
 * Hands the driver's message to the chat, which stores it first and then sends or queues it. Resolves when it is
 * stored. `live`: the message can go out now.
 */
export async function sendMessageToSdk(
  typed: string,
  { group }: Pick<ConversationsState['activeGroup'], 'group'>,
  live: boolean,
  draft: ReplyDraft | undefined,
  conversation: ConversationItem,
  sourceType?: Media,
  attachments: readonly Attachment[] = [],
  msgId = newUuid(),
): Promise<void> {
  const text = typed.trim();
  const base: SendRequest = {
    ...defaultSendState,
    id: group.id,
    jid: group.jid,
    type: group.type,
    text,
    msgId,
    referenceId: msgId,
    status: live ? messageStatusCode.SENDING : messageStatusCode.FAILED,
    reply: draft?.messageId ?? '',
  };
  const send = (request: SendRequest) =>
    messagingInstance.sendMessage(request, false, live, conversation.data_retention_last_updated);

  if (sourceType === Media.PDF) {
    for (const document of attachments.filter(isDocument)) {
      await send({
        ...base,
        msgType: MessageBodyType.FILE,
        file: { ...document, uri: document.path, thumbnail_uri: document.uri },
        options: { msgId, caption: text, thumbImage: '', isProtected: document.isProtected ?? false },
      });
    }
  } else if (sourceType === Media.PICTURE || sourceType === Media.CAMERA) {
    const images = getUploadImageFiles(text, attachments.filter(isPicture));
    const first = images?.[0]?.fileOptions;
    if (!images || !first) throw new Error('The pictures could not be prepared');
    await send({
      ...base,
      msgType: MessageBodyType.IMAGE,
      images,
      msgId: first.msgId,
      referenceId: first.groupId,
    });
  } else {
    await send(base);
  }
}

export const isDocument = (file: PreviewFile): file is PickedDocument => 'path' in file;

export const isPicture = (file: PreviewFile): file is PickedPicture => 'mime' in file && !isDocument(file);

interface QuotedContent {
  text?: string;
  conversationId: string;
  messageId: string;
}

/** Makes the message the one that the driver answers. With `isDropped` he no longer answers it. */
export function onReplyPress(
  { text = '', conversationId, messageId }: QuotedContent,
  direction: string,
  name: string,
  isDropped = false,
): void {
  const messageFrom = direction === ChatMessageDirection.Send ? UserRole.Driver : UserRole.Dispatcher;
  store.dispatch(
    messagingV2Actions.updateReplyDraft({
      text,
      conversationId,
      messageId,
      delete: isDropped,
      messageFrom,
      name,
    }),
  );
}
