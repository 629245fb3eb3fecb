import { createCipheriv, createHash, randomBytes } from 'node:crypto';
import type { FleetEvent } from './RealTime';

/** The data of pushes in the format of their senders. There is no push service: a test passes them to the device. */
export type PushData = Record<string, string>;

/** A push from the office of the older platform. */
export const officePush = (category: string, title: string, body: string): PushData => ({
  Notification: 'true',
  category,
  alert: JSON.stringify({ title, body }),
});

/** A push from the fleet platform. In a link event, the record is nested one level deeper. */
export function fleetPush({ detailType, detail, detailHeader }: FleetEvent): PushData {
  return {
    source: 'core.mobilePush',
    name: detailType,
    detailType,
    detail: JSON.stringify(detailType.startsWith('driver.assetLink') ? { detail } : detail),
    detailHeader: JSON.stringify(detailHeader),
  };
}

/** A push from the chat service. It only announces a message, whose text comes with `deliveryAnswer`. */
export const chatPush = (messageId: string, from: string, to: string, kind = 'text'): PushData => ({
  push_from: 'MirrorFly',
  chat_type: 'chat',
  type: 'normal',
  message_id: messageId,
  message_content: kind,
  user_jid: `${from}@localhost`,
  sent_from: `${from}@localhost`,
  to_jid: `${to}@localhost`,
});

export const deliveryAnswer = (messageId: string, nickName: string, message: string): object =>
  deliveredContents(messageId, { message, message_type: 'text', nickName });

export function deliveredContents(messageId: string, contents: object): object {
  return { status: 200, data: { messageContent: encrypt(contents, messageId), messageId, chatType: 'chat' } };
}

/** A push from the chat service with an event of the fleet platform that the driver should see. */
export function eventPush(event: FleetEvent, title: string, body: string): PushData {
  const messageId = randomBytes(8).toString('hex');
  return {
    push_from: 'MirrorFly',
    chat_type: 'chat',
    push_name: event.detailType,
    push_title: title,
    push_content: body,
    message_id: messageId,
    push_detail: encrypt({ ...event, notification: { title, body } }, messageId),
  };
}

/** The local chat service has an empty secret. */
function encrypt(contents: object, messageId: string): string {
  const nonce = randomBytes(12);
  const cipher = createCipheriv('aes-256-gcm', createHash('sha256').update(`:${messageId}`).digest(), nonce);
  const text = Buffer.concat([cipher.update(JSON.stringify(contents)), cipher.final()]);
  return Buffer.concat([nonce, text, cipher.getAuthTag()]).toString('base64');
}
