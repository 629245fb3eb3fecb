/** The forms that a message takes in the app: what the driver sends, and the rows of state and cache. */
import type { ConversationType, SDKQueueType, UserRole } from './chatCodes';

export interface ConversationAddress {
  /** The id of the other person or of the group. */
  id: string;
  jid: string;
  type: ConversationType;
  /** Where the last fetched page of the history ends. */
  rowId?: string;
}

/** A column that is joined from another table is null where that table has no row. */
type Joined<Columns> = { [Column in keyof Columns]?: Columns[Column] | null };

interface MediaColumns {
  group_id: string;
  width: number;
  height: number;
  caption: string;
  duration: number | string;
  fileName: string;
  /** The service's token of the file or, before the upload, the file's address on the device. */
  file_url: string;
  thumb_image: string;
  file_size: number | string;
  local_path: string;
  is_downloaded: number;
  is_uploading: number;
  isProtected: boolean | number;
}

/** One message of a conversation, or one favourite. */
export interface ChatRow
  extends Joined<MediaColumns & { message: string; nick_name: string; reply_to: string }> {
  msg_id: string;
  conversation_id: string;
  chat_type: ConversationType;
  /** UTC, "YYYY-MM-DD HH:mm:ss". */
  created_at: string;
  from_id: string;
  msg_status: number;
  msg_type: string;
  /** Milliseconds in a row from the cache, microseconds in a row that is not stored yet. */
  timestamp?: number | '';
  from_jid?: string;
  publisher_id?: string;
  delete_status?: number;
  favourite_by?: string;
  favourite_status?: number;
  profile_status?: string;
  rowid?: string;
  status?: string;
  /** The chat user to whom the row belongs. */
  user?: string;
  user_id?: string | null;
  /** 1 for a picture that arrived while its conversation was open: it stands alone instead of in its batch. */
  view_file?: number;
  /** The pictures of a batch, once they are gathered. */
  images?: PictureRecord[];
}

/** One line of the conversation list. */
export interface ConversationRow
  extends Joined<
    Pick<
      MediaColumns,
      'caption' | 'is_downloaded' | 'is_uploading' | 'thumb_image' | 'fileName' | 'isProtected'
    > & {
      jid: string;
      name: string;
      image: string;
      role: string;
      message: string;
      nick_name: string;
      unread_count: number | string;
      /** 1 after the driver has marked the conversation as unread. */
      unread_conversation: number;
    }
  > {
  conversation_id: string;
  chat_type: ConversationType;
  created_at?: string;
  delete_status?: number;
  msg_id?: string;
  msg_status?: number;
  msg_type?: string;
  mute_status?: number;
  profile_status?: string;
  publisher_id?: string;
  /** Microseconds. */
  timestamp?: number | '';
  to_user_id?: string;
  user?: string;
  user_id?: string;
  data_retention_last_updated?: string;
  participants?: Participant[];
}

/** Another active user of the driver's organisation. */
export interface Contact {
  name: string;
  first_name?: string;
  last_name?: string;
  email?: string;
  avatar?: string | null;
  id: string;
  status?: string;
  /** Separated by commas. */
  roles?: string;
}

/** The conversation on the chat page: a line of the list or, for a new chat, a contact. Empty while none is open. */
export type ConversationItem = Partial<ConversationRow> &
  Partial<Omit<Contact, 'name'>> & { firstName?: string; lastName?: string };

export interface Participant {
  userId: string;
  userJid?: string;
  userType?: string;
  userProfile?: { nickName?: string; firstName?: string; lastName?: string; email?: string; image?: string };
}

/** A picture or document of a message, as a bubble and the preview show it. */
export interface PictureRecord {
  /** The address that the screen loads. */
  url: string;
  file_url: string;
  height?: number;
  width?: number;
  thumb?: string;
  downloaded?: number | boolean;
  isProtected?: number | boolean;
  style?: { height: number; width: number };
  msg_id?: string;
  fileName?: string;
  from_id?: string;
  caption?: string;
  msg_status?: number;
  localPath?: string;
  /** Whether the file is shown by its name, and not as a picture. */
  isDocument?: boolean;
}

export interface PickedPicture {
  url: string;
  downloaded: number;
  thumb: string;
  mime: string;
  width: number;
  height: number;
  size: number;
  name: string;
}

export interface PickedDocument {
  name: string;
  uri: string;
  path: string;
  type: string;
  mime: string;
  size: number;
  height?: number;
  width?: number;
  fileName?: string;
  fileSize?: number;
  isProtected?: boolean;
}

export type Attachment = PickedPicture | PickedDocument;

export interface PictureUpload {
  uri: string;
  name?: string;
  type?: string;
  width?: number;
  height?: number;
  size: number;
  downloaded?: number | boolean;
  fileOptions: {
    /** Each picture of a batch is a message with its own id. */
    msgId: string;
    groupId: string;
    caption: string;
    fileName?: string;
    thumbImage: string;
    isProtected: boolean;
    totalAttachments: number;
  };
}

export type DocumentUpload = Partial<PickedDocument> & { url?: string; thumbnail_uri?: string };

export interface DocumentOptions {
  msgId?: string;
  caption?: string;
  thumbImage?: string;
  isProtected?: boolean;
}

/** The fields with which a request waits in the offline queue. */
interface Queueable {
  /** True if the request is in the queue, or has to go there. */
  queue?: boolean;
  queueId?: string | null;
  /** The id of a text or document, or the group id of a batch of pictures. */
  referenceId?: string;
}

export interface SendRequest extends ConversationAddress, Queueable {
  text: string;
  /** The id of the message that this one answers. */
  reply: string;
  msgId: string;
  msgType: string;
  status?: number;
  media: { msgBody?: MessageBody };
  images: PictureUpload[];
  file: DocumentUpload;
  options: DocumentOptions;
}

export interface UnreadRequest extends Queueable {
  id: string;
  jid: string;
  status: boolean | number;
}

export interface QueueItem {
  params: SendRequest | UnreadRequest;
  type: SDKQueueType;
  id: string;
  referenceId: string;
  /** The service itself has refused the request, which now waits for more than the network. */
  isRefused?: boolean;
}

/** A text that the driver has typed. The message that it becomes has this id, so each change gives it another one. */
export interface TypedText {
  text: string;
  msgId: string;
}

export interface ReplyDraft {
  conversationId: string;
  /** Whether to drop the draft of this conversation. */
  delete: boolean;
  messageFrom: UserRole | '';
  messageId: string;
  name: string;
  text: string;
}

export interface MessageMedia {
  caption?: string;
  fileName?: string;
  file_url?: string;
  thumb_image?: string;
  width?: number;
  height?: number;
  originalWidth?: number;
  originalHeight?: number;
  file_size?: number;
  local_path?: string | null;
  groupId?: string;
  duration?: number;
  is_downloaded?: number;
  is_uploading?: number;
  msgId?: string;
  isProtected?: boolean;
}

export interface MessageBody {
  message?: string;
  message_type: string;
  nickName?: string;
  replyTo?: string;
  /** Milliseconds. */
  utcTimestamp?: number;
  media?: MessageMedia;
}
