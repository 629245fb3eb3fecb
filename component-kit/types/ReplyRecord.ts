/** The message that a reply quotes. */
export interface ReplyRecord {
  name?: string;
  /** "driver" or "dispatcher". */
  messageFrom?: string;
  text?: string;
  /** "text", "image" or "file". */
  messageType?: string;
  url?: string;
  fileName?: string;
  numberOfFiles?: number;
  replyId?: string;
  messageId?: string;
}
