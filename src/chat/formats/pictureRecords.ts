/** The attachments of a message as bubbles and the preview show them. */
import { chatLog } from '../chatLog';
import { fileStyle, MessageBodyType } from '../state/chatCodes';
import type { ChatRow, PictureRecord } from '../state/chatTypes';
import { getLoginUser } from '../state/chatUser';
import type { ChatUser } from '../state/conversationsState';
import { generateFileUrl } from './chatAddresses';

type Viewer = Pick<ChatUser, 'id' | 'token'>;
type Attached = Partial<Omit<ChatRow, 'images'>>;

const { IMAGE, FILE, VIDEO, AUDIO } = MessageBodyType;

/** The app itself sends only pictures and documents. Films and sounds of other senders are shown as documents. */
export const isMediaMessage = (kind: string | undefined): boolean =>
  kind === IMAGE || kind === FILE || kind === VIDEO || kind === AUDIO;

export const isMediaChat = isMediaMessage;

/** `url` is the address at the service if the file has one. Logs an error and gives nothing without a message. */
export function formatDownloadableObject(row: Attached, user: Viewer): PictureRecord;
export function formatDownloadableObject(row: Attached | undefined, user: Viewer): PictureRecord | undefined;
export function formatDownloadableObject(row: Attached | undefined, user: Viewer): PictureRecord | undefined {
  if (!row) return void chatLog.error('exception occurred ', 'There is no message');
  return {
    file_url: row.file_url || row.local_path || '',
    url: generateFileUrl(row.file_url, user.token) || row.local_path || '',
    height: row.height ?? undefined,
    width: row.width ?? undefined,
    thumb: row.thumb_image ?? undefined,
    downloaded: row.from_id === user.id ? 1 : (row.is_downloaded ?? 0),
    style: fileStyle,
    msg_id: row.msg_id,
    fileName: row.fileName ?? undefined,
    from_id: row.from_id,
    msg_status: row.msg_status,
    caption: row.caption ?? '',
    isDocument: row.msg_type !== IMAGE,
  };
}

/** `url` is the address on the device if the file is there. */
export function generateMediaObject(row: Attached): PictureRecord {
  const record = formatDownloadableObject(row, getLoginUser());
  return { ...record, url: row.local_path || record.url, isProtected: row.isProtected ?? undefined };
}

export function imageContent(row: ChatRow, user: Viewer): PictureRecord[] {
  if (row.images?.length) return row.images;
  const record = formatDownloadableObject(row, user);
  return [
    {
      ...record,
      // A file on the device opens without network.
      url: row.local_path || record.url,
      file_url: row.local_path || record.file_url,
      downloaded: Boolean(row.is_downloaded),
      isProtected: Boolean(row.isProtected),
    },
  ];
}
