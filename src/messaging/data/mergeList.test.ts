import { expect, it } from 'vitest';
import { secondsSince2000ToDateTime } from '@/core/utils/dateTimeUtils';
import { mergeList, type OwnMessage } from './mergeList';
import type { NewMessage } from './messagePackets';

const plain = JSON.stringify({ txt: 'OK', atch: null });
const withPicture = JSON.stringify({ title: 'Marta', txt: 'OK', atch: 'e30=' });

/**
 * A message of the office's list. The text is always "OK", and each message was written a minute after the one with the
 * id before it.
 */
const listed = (messageId: number, fields: Partial<NewMessage> = {}): NewMessage => ({
  messageId,
  messageType: 'Inbox',
  message: plain,
  messageStatus: 'DELIVERED',
  createDatetime: messageId * 60,
  ...fields,
});
const sent = (messageId: number, messageStatus = 'DELIVERED') =>
  listed(messageId, { messageType: 'Outbox', messageStatus });

/** A message on the phone. The id of its row is ten times that of the message. */
const held = (minute: number, fields: Partial<OwnMessage> = {}): OwnMessage => ({
  id: minute * 10,
  vehicleId: 12,
  remoteUserId: '7',
  messageId: minute,
  message: plain,
  messageStatus: 'DELIVERED',
  vehicleMessageId: null,
  messageType: 'Inbox',
  createDatetime: secondsSince2000ToDateTime(minute * 60),
  isFavorite: 'false',
  relatedMessageId: null,
  isDelete: 0,
  ...fields,
});
const written = (minute: number, fields: Partial<OwnMessage> = {}) =>
  held(minute, { messageType: 'Outbox', message: withPicture, vehicleMessageId: minute * 60, ...fields });
const unsent = (minute: number, messageStatus = 'Sending') =>
  written(minute, { messageId: null, messageStatus });

it.each<[string, NewMessage[], OwnMessage[], news: string[], Partial<ReturnType<typeof mergeList>>?]>([
  ['that he has read', [listed(1)], [held(1, { messageStatus: 'READ' })], ['1 READ']],
  [
    'that he has read, in a list with other words for unread ones',
    [listed(1, { messageStatus: 'NEW' }), listed(2, { messageStatus: undefined })],
    [held(1, { messageStatus: 'READ' }), held(2, { messageStatus: 'REPLIED' })],
    ['1 READ', '2 REPLIED'],
  ],
  ['that the office knows as answered', [listed(1, { messageStatus: 'REPLIED' })], [held(1)], ['1 REPLIED']],
  ['that he has deleted', [listed(1), listed(2)], [held(1, { isDelete: 1 })], ['2 DELIVERED']],
  ['that both have deleted', [listed(2)], [held(1, { isDelete: 1 })], ['2 DELIVERED'], { settled: [10] }],
  [
    'that he has deleted and the list is too old for',
    [listed(1)],
    [held(2, { isDelete: 1 })],
    ['1 DELIVERED'],
  ],
  ['of his own, with a picture', [sent(1, 'READ')], [written(1)], ['1 READ with picture']],
  ['whose answer was never noted', [sent(1)], [unsent(1)], ['1 DELIVERED with picture'], { arrived: [10] }],
  [
    'that has left the queue, by a phone whose clock is ahead',
    [sent(1)],
    [unsent(90, 'sent')],
    ['1 DELIVERED with picture'],
    { arrived: [900] },
  ],
  ['that has left the queue for an office that refused it', [], [unsent(1, 'sent')], [], { refused: [10] }],
  ['that waits, written after one with its words', [sent(1)], [unsent(3)], ['1 DELIVERED']],
  ['that waits beside one with its words', [sent(1)], [written(1), unsent(1)], ['1 DELIVERED with picture']],
  [
    'that waits behind a refused one with its words',
    [sent(2)],
    [unsent(1, 'error'), unsent(2)],
    ['2 DELIVERED with picture'],
    { arrived: [20] },
  ],
])('a message %s', (_, list, own, news, rows) => {
  const merged = mergeList(list, own);
  const toText = ({ messageId, messageStatus, message }: NewMessage) =>
    `${messageId} ${messageStatus}${message === withPicture ? ' with picture' : ''}`;
  expect(merged).toEqual({ news: merged.news, arrived: [], refused: [], settled: [], ...rows });
  expect(merged.news.map(toText)).toEqual(news);
});
