import { appConstants } from '@/core/constants/appConstants';

const { chatType } = appConstants;

/** Whether a chat message of that kind is a picture or a document. */
export function isMediaFile(kind?: string): boolean {
  return ['image', 'file'].includes(kind?.toLowerCase() ?? '');
}

/** The text of the notification for a chat message. */
export function getNotificationMessage(
  kind?: string,
  nickName?: string | null,
  text?: string | null,
): string {
  if (!isMediaFile(kind)) return `${nickName ?? ''}: ${text ?? ''}`;
  const label = kind?.toLowerCase() === 'file' ? chatType.file : chatType.image;
  return nickName ? `${nickName}: ${label}` : label;
}
