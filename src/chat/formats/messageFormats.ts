/** Turns a send request or an event into a message, and a message into rows or the last message of a conversation. */
import { chatDeleteTypes, MessageBodyType, messageStatusCode } from '../state/chatCodes';
import { unreadCountOf } from '../state/chatListUpdaters';
import type {
  ChatRow,
  DocumentOptions,
  DocumentUpload,
  MessageBody,
  MessageMedia,
  PictureUpload,
  QueueItem,
  SendRequest,
} from '../state/chatTypes';
import { chatState, getLoginId, getNickName, lineOf } from '../state/chatUser';
import type { ChatMessage, RecentChat, StatusEvent } from '../state/serviceTypes';
import { getDataRetentionLastUpdatedTime } from './chatAddresses';
import { getTime, toMilliseconds } from './timeUnits';

const nobody = '0';
const beingUploaded = 2;

/** Rows are looked up by this id only when it came with the service's history. Here any number will do. */
const randomRowId = () => String(Math.floor(Math.random() * 1000));

const unmarked = () => ({
  deleteStatus: chatDeleteTypes.defaultDeleteStatus,
  favouriteBy: nobody,
  favouriteStatus: 0,
  rowId: randomRowId(),
});

/** A message that the driver writes now. The body of an attachment replaces text and reply. */
export function formatChat(
  request: Pick<SendRequest, 'type' | 'jid' | 'text' | 'msgId'> & Partial<SendRequest>,
): ChatMessage {
  const now = Date.now();
  return {
    ...unmarked(),
    chatType: request.type,
    createdAt: getTime(now),
    fromUserId: getLoginId(),
    fromUserJid: request.jid,
    publisherId: getLoginId(),
    msgBody: request.media?.msgBody ?? {
      message: request.text,
      message_type: MessageBodyType.TEXT,
      nickName: getNickName(),
      replyTo: request.reply ?? '',
      utcTimestamp: now,
    },
    msgId: request.msgId,
    msgStatus: request.status ?? messageStatusCode.DELIVERED,
    timestamp: now * 1000,
  };
}

export function formatRecentFromChat(
  chat: ChatMessage & Pick<RecentChat, 'data_retention_last_updated'>,
  conversationId = '',
): RecentChat {
  const id = conversationId || chatState().activeGroup.group.id;
  const { favouriteBy: _by, favouriteStatus: _status, fromUserJid: _jid, ...message } = chat;
  return {
    ...message,
    msgType: chat.msgBody.message_type,
    fromUserId: id,
    toUserId: id,
    muteStatus: 0,
    profileUpdatedStatus: '',
    unreadCount: 0,
    userId: '',
  };
}

/**
 * Other programs write to the service too, and a body may hold anything. The cache refuses a field that is an object,
 * and with it all rows of the same insert.
 */
function isReadableBody({ message_type, message, nickName, replyTo, media }: Partial<MessageBody> = {}) {
  const texts = [message_type, message ?? '', nickName ?? '', replyTo ?? '', media?.caption ?? ''];
  const isPlain = (value: unknown) => typeof value !== 'object' || value === null;
  return texts.every((text) => typeof text === 'string') && Object.values(media ?? {}).every(isPlain);
}

/**
 * The message as the app can store and show it. A broken message keeps its place, as one of an unknown kind. A time
 * that cannot be read is replaced by that of the body or, without one, by `now` (microseconds).
 */
export function toReadable<Message extends ChatMessage>(message: Message, now = 0): Message {
  const { timestamp, msgBody } = message;
  const times = [timestamp || undefined, Number(msgBody?.utcTimestamp || undefined) * 1000, now].map(Number);
  const readable = { ...message, timestamp: times.find(Number.isFinite)! };
  if (isReadableBody(msgBody)) return readable;
  return { ...readable, msgType: 'unknown', msgBody: { message_type: 'unknown' } };
}

export function formatReceiveChat(message: ChatMessage): ChatMessage {
  return {
    ...message,
    ...unmarked(),
    createdAt: getTime(message.timestamp / 1000),
    msgType: message.msgBody.message_type,
  };
}

export function formatReceiveRecentChat(message: ChatMessage, countAsUnread = true): RecentChat {
  const id = message.conversationId ?? message.fromUserId;
  const unread = unreadCountOf(lineOf(id));
  return {
    ...message,
    createdAt: getTime(message.timestamp / 1000),
    deleteStatus: chatDeleteTypes.defaultDeleteStatus,
    msgType: message.msgBody.message_type,
    muteStatus: 0,
    userId: '',
    data_retention_last_updated: getDataRetentionLastUpdatedTime(id),
    unreadCount: unread + (countAsUnread ? 1 : 0),
  };
}

/** A message that another person has marked is no favourite of the driver. */
export function ownFavouriteMark(chat: ChatMessage): { favourite_by: string; favourite_status: number } {
  return chat.favouriteBy && chat.favouriteBy === getLoginId()
    ? { favourite_by: chat.favouriteBy, favourite_status: chat.favouriteStatus ?? 0 }
    : { favourite_by: nobody, favourite_status: 0 };
}

export function formatToDBChat(chat: ChatMessage, conversationId: string): ChatRow {
  const { media = {}, ...body } = chat.msgBody;
  return {
    ...ownFavouriteMark(chat),
    caption: media.caption ?? '',
    chat_type: chat.chatType,
    conversation_id: conversationId,
    created_at: chat.createdAt || getTime(toMilliseconds(chat.timestamp)),
    delete_status: chat.deleteStatus,
    duration: '0',
    file_size: media.file_size ?? '',
    file_url: media.file_url ?? '',
    fileName: media.fileName ?? '',
    from_id: chat.fromUserId,
    from_jid: chat.fromUserJid,
    group_id: media.groupId,
    height: media.height ?? 0,
    is_downloaded: media.is_downloaded ?? 0,
    is_uploading: media.is_uploading ?? 0,
    isProtected: media.isProtected === true,
    local_path: media.local_path ?? '',
    message: body.message,
    msg_id: chat.msgId,
    msg_status: chat.msgStatus,
    msg_type: body.message_type,
    nick_name: body.nickName,
    profile_status: '',
    publisher_id: chat.publisherId,
    reply_to: body.replyTo,
    rowid: chat.rowId,
    status: '',
    thumb_image: media.thumb_image ?? '',
    timestamp: chat.timestamp,
    user: getLoginId(),
    user_id: '',
    view_file: chat.view_file ?? 0,
    width: media.width ?? 0,
  };
}

export function formatImageFile(picture: PictureUpload, bodyKind: string, caption: string) {
  const { fileName, thumbImage, groupId, msgId, isProtected } = picture.fileOptions;
  return attachmentBody(bodyKind, {
    caption,
    fileName,
    file_url: picture.uri,
    thumb_image: thumbImage,
    width: picture.width,
    height: picture.height,
    file_size: picture.size,
    local_path: picture.uri,
    groupId,
    msgId,
    isProtected,
  });
}

type DocumentFields = DocumentUpload & DocumentOptions & { thumb_image?: string; groupId?: string };

export function formatMediaBody(
  file: DocumentFields & { message_type: string; fileToken?: string; options?: DocumentFields },
) {
  const { options = {}, fileToken } = file;
  return attachmentBody(file.message_type, {
    caption: file.caption,
    fileName: fileToken ?? options.fileName ?? file.fileName,
    file_url: fileToken ?? options.uri ?? options.url,
    thumb_image: file.thumb_image ?? options.thumb_image ?? file.thumbImage,
    width: file.width ?? 0,
    height: file.height ?? 0,
    file_size: file.size ?? file.fileSize ?? 0,
    local_path: file.path ?? '',
    groupId: file.groupId ?? options.groupId ?? '',
    msgId: file.msgId ?? options.msgId,
    isProtected: file.isProtected,
  });
}

function attachmentBody(kind: string, media: MessageMedia): { msgBody: MessageBody } {
  return {
    msgBody: {
      message: '',
      nickName: getNickName(),
      message_type: kind,
      utcTimestamp: Date.now(),
      media: { ...media, duration: 0, is_downloaded: 0, is_uploading: beingUploaded },
    },
  };
}

/** The ids of the messages in a queued request: each picture of a batch is a message. */
export function messageIdsOf(request: QueueItem['params']): string[] {
  if (!('msgId' in request)) return [];
  const { images, options, msgId } = request;
  return images.length > 0 ? images.map(({ fileOptions }) => fileOptions.msgId) : [options.msgId ?? msgId];
}

/** The status event of a message that has not gone out. */
export function formatFailedChat(request: SendRequest, msgId = request.msgId): StatusEvent {
  return {
    msgStatus: messageStatusCode.FAILED,
    fromUserId: request.id,
    fromUserJid: request.jid,
    toUserId: '',
    toUserJid: '',
    msgId,
    publisherId: '',
    publisherJid: '',
    timestamp: 0,
  };
}
