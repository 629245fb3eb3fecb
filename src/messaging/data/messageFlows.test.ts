import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { BFFClient } from '@/core/bff/BFFClient';
import { notificationSound } from '@/core/notifications/notificationSound';
import { PageIds } from '@/core/pages/PageIds';
import { steps } from '@/core/store/saving/steps';
import { store } from '@/core/store/store';
import { setSlices } from '@/core/store/testing/setSlices';
import * as files from '@/platform/files/files';
import { setAppState } from '@/platform/lifecycle/appState.node';
import { getMessagingDb, messagingDbActionThunks } from '../state/messagingDbActionThunks';
import { getContents, updateInboxReadStatus } from '../state/messagingUtils';
import { undoOffer } from '../state/undoOffer';
import { linkVehicle, messaging, type Office, playOffice, text } from '../testing/playOffice';
import { createReceivePacket } from './messagePackets';
import { messageServiceSender } from './messageServiceSender';
import { messagingDbHelper } from './messagingDbHelper';
import { sendDraft, sendTextMessage } from './sendTextMessage';

let office: Office;
beforeEach(async () => {
  office = await playOffice();
});
afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
  setAppState('active');
});

const list = () =>
  messaging().messages.map(({ messageId, messageStatus }) => `${messageId} ${messageStatus}`);
const draft = { text: 'Grüße', addressee: { id: '7', title: 'Marta' }, images: [] };

describe('sending', () => {
  it('two messages of a workflow within a second each get their own answer, and then their own status', async () => {
    vi.setSystemTime('2000-01-01T00:01:40.900Z');
    await sendTextMessage('Arrived');
    await sendTextMessage('Gate closed');
    expect(office.sent()).toEqual(
      ['Arrived', 'Gate closed'].map((txt, position) => ({
        vehicleId: '12',
        driverId: 1001,
        contactId: '0',
        remoteAssetId: 'string',
        textMessageUnixTime: 946_684_900,
        message: { title: 1001, txt, priority: 'true' },
        vehicleMessageId: 100 + position,
        attachments: null,
      })),
    );
    // The answer comes before the row is stored.
    await office.accept(0, 50);
    expect(list()).toEqual(['null Sending', '50 Delivered']);
    await office.accept(1, 51);
    office.receiver.syncTextMessageStatus({ ServerMsgId: 50, Status: 'TREATED' });
    office.receiver.syncTextMessageStatus({ ServerMsgId: 51, Status: 'DELIVERED' });
    await office.settled();
    expect(list()).toEqual(['51 Delivered', '50 Read']);
  });

  it('a message that the office reads before the phone has the answer to its send reads "Read" at once', async () => {
    await sendTextMessage('Arrived');
    office.receiver.syncTextMessageStatus({ ServerMsgId: 60, Status: 'READ' });
    await office.settled();
    expect(list()).toEqual(['null Sending']);
    await office.accept(0, 60);
    expect(list()).toEqual(['60 Read']);
  });

  it('a reply takes its pictures along and marks what it answers', async () => {
    await office.sync([text(9, 'READ')]);
    vi.spyOn(files, 'readBase64').mockResolvedValue('YWJj');
    const images = [{ path: 'documents/a.png', mime: 'image/png' }];
    await store.dispatch(sendDraft({ ...draft, images, replyMessageId: 9 }));
    expect(office.sent()).toMatchObject([
      {
        driverId: '1001',
        contactId: '7',
        docType: -1,
        attachments: [{ imageFile: 'YWJj', imageType: 2 }],
      },
    ]);
    await office.accept(0, 10);
    const [reply, answered] = messaging().messages;
    expect(getContents(reply!.message)).toEqual({
      message: 'Grüße',
      documentType: 'NA',
      attachmentType: 'image',
      attachmentURL: [{ id: 0, attachment: { uri: 'documents/a.png' } }],
    });
    expect([reply?.relatedMessageId, answered?.relatedMessageId]).toEqual([9, true]);
    expect(office.statuses()).toEqual(['replied 9']);
  });

  it('a message that leaves the queue after the driver has left the vehicle stands there once, as delivered', async () => {
    await store.dispatch(sendDraft({ ...draft, replyMessageId: 9 }));
    await sendTextMessage('Arrived');
    await office.settled();
    setSlices(store, { auth: { vehicle: undefined }, messagingReducer: { messages: [] } });
    await office.accept(0, 10);
    expect(office.statuses()).toEqual(['replied 9']);
    linkVehicle(34);
    await office.accept(1, 11);
    expect(list()).toEqual([]);
    linkVehicle(12);
    await office.sync([], [text(10), text(11)]);
    expect(list()).toEqual(['11 Delivered', '10 Delivered']);
  });

  it.each([
    [400, 'Failed'],
    [500, 'Failed'],
    [503, 'Sending'],
    [429, 'Sending'],
  ])('a message that is answered with %i reads "%s", also after a sync', async (statusCode, shown) => {
    await store.dispatch(sendDraft(draft));
    await sendTextMessage('Arrived');
    await sendTextMessage('Not answered yet');
    for (const { messageType, extraData } of office.requests.slice(0, 2)) {
      office.receiver.parseMessage(messageType, { statusCode }, extraData);
    }
    await office.sync([]);
    expect(list()).toEqual(['null Sending', `null ${shown}`, `null ${shown}`]);
  });

  it.each([
    ['the driver', () => store.dispatch(sendDraft(draft))],
    ['a workflow', () => steps.take(() => sendTextMessage('Arrived'))],
  ])('a message of %s is not stored or shown before its request counts', async (_name, send) => {
    const writing = Promise.withResolvers<number>();
    const write = vi.fn(() => writing.promise);
    vi.mocked(BFFClient.sendMessage).mockImplementation(
      async () => void (await steps.addRequest(write, vi.fn())),
    );
    const sending = send();
    await vi.waitFor(() => expect(write).toHaveBeenCalled());
    expect(await messagingDbHelper.getSyncMessagesFromDb(await getMessagingDb(), 12)).toEqual([]);
    writing.resolve(1);
    await sending;
    await office.settled();
    expect(list()).toEqual(['null Sending']);
  });

  it('a message that can be neither queued nor sent stays with the driver', async () => {
    vi.mocked(BFFClient.sendMessage).mockRejectedValue(
      'Exception while posting data to /send, error: offline',
    );
    await expect(store.dispatch(sendDraft(draft))).rejects.toContain('Exception while posting');
    expect(vi.mocked(BFFClient.sendMessage).mock.lastCall?.[0]).toMatchObject({ isKeptBySender: true });
    await office.settled();
    expect(list()).toEqual([]);
  });

  it('a message that cannot be queued is not in the list', async () => {
    const images = [{ path: 'documents/gone.png', mime: 'image/png' }];
    await expect(store.dispatch(sendDraft({ ...draft, images }))).rejects.toBeDefined();
    setSlices(store, { auth: { vehicle: undefined } });
    await expect(store.dispatch(sendDraft(draft))).rejects.toThrow('No vehicle');
    await sendTextMessage('From no vehicle');
    await expect(messageServiceSender('MESSAGE RECEIVED', '')).rejects.toThrow('unknown message type');
    await office.settled();
    expect([list(), office.requests]).toEqual([[], []]);
  });
});

describe('receiving', () => {
  it.each([
    ['on another page', PageIds.PlanningModule, 'active', 1, [['', false, 1]]],
    ['in the background', PageIds.PlanningModule, 'background', 1, []],
    ['among the messages', PageIds.Messaging, 'active', 0, []],
  ] as const)('a message for a driver %s', async (_, visiblePageId, appState, dialogs, sounds) => {
    const play = vi.spyOn(notificationSound, 'playNotification').mockResolvedValue();
    setSlices(store, { mainNavigation: { visiblePageId } });
    setAppState(appState);
    office.receiver.handleReceivedMessages({ ...text(3), Priority: 1 });
    await office.settled();
    expect([list(), office.statuses(), play.mock.calls]).toEqual([['3 Delivered'], ['delivered 3'], sounds]);
    expect(messaging().notificationMessages).toHaveLength(dialogs);
  });

  it('a message that is a number, such as the code of a gate, is shown; one that comes twice asks once', async () => {
    const play = vi.spyOn(notificationSound, 'playNotification').mockResolvedValue();
    for (let times = 0; times < 2; times++)
      office.receiver.handleReceivedMessages({ ...text(3), Text: 4711 });
    await office.settled();
    await office.sync([{ ...text(4), Text: 4712 }, text(3)]);
    office.receiver.handleReceivedMessages({ ...text(3), Text: 4711 });
    await office.settled();
    expect(messaging().messages.map(({ message }) => message.txt)).toEqual(['4712', 'Text 3']);
    expect([messaging().notificationMessages, play.mock.calls.length]).toEqual([
      [{ messageId: 3, txt: '4711' }],
      1,
    ]);
  });

  it.each([
    ['handleReceivedMessages', { Text: 'No id' }],
    ['handleReceivedMessages', { ServerMsgId: 4 }],
    ['handleReceivedMessages', null],
    ['syncTextMessages', { Outbox: [], CleanMessages: 1 }],
    ['syncTextMessageStatus', { Status: 'READ' }],
  ] as const)('%s refuses %j and changes nothing', async (operation, message) => {
    await office.sync([text(1, 'READ')]);
    const before = messaging();
    expect(() => office.receiver[operation](message)).toThrow();
    await office.settled();
    expect(messaging()).toBe(before);
    expect(office.requests).toEqual([]);
  });

  it.each([1e20, Date.UTC(2026, 0, 5), -1e12, 'noon'])(
    'a message of the time %s counts as just written',
    async (Time) => {
      vi.setSystemTime('2026-01-05T08:00:00Z');
      await office.sync([{ ...text(1), Time }]);
      expect(messaging().messages).toMatchObject([{ createDatetime: '2026-01-05 08:00:00' }]);
    },
  );

  it('a message that arrives as the driver leaves the vehicle is not shown to the next one', async () => {
    office.receiver.handleReceivedMessages(text(1));
    linkVehicle(34);
    await office.settled();
    expect(list()).toEqual([]);
  });
});

describe('a sync', () => {
  it('replaces what the backend knows of this vehicle, once however many overlap, and keeps the rest', async () => {
    linkVehicle(34);
    await office.sync([text(99, 'READ')]);
    linkVehicle(12);
    await office.sync([text(1, 'READ'), text(2, 'READ')]);
    store.dispatch(undoOffer.addFavorite(2));
    await sendTextMessage('Unsent');

    const all = () =>
      office.sync(
        [text(2, 'REPLIED'), null, { Text: 'No id' }, text(4)],
        [{ ...text(3, 'TREATED'), vehicleMessageId: 77, isFavorite: true }],
      );
    await Promise.all([all(), all(), all()]);
    expect(list()).toEqual(['null Sending', '4 Delivered', '3 Read', '2 Read']);
    expect(messaging()).toMatchObject({ newMessages: 1, newMessageBannerCount: 2, loadState: 'success' });
    expect(messaging().messages[3]).toMatchObject({ isFavorite: 'true', relatedMessageId: true });
    expect(messaging().messages[2]).toMatchObject({ vehicleMessageId: 77, isFavorite: 'true' });
    expect(office.statuses()).toEqual(Array(3).fill('delivered 4'));
    const stored = await messagingDbHelper.getSyncMessagesFromDb(await getMessagingDb(), 12);
    expect(messaging().messages).toEqual(stored);

    linkVehicle(34);
    await office.sync([text(100, 'READ')], [], 0);
    expect(list()).toEqual(['100 Read', '99 Read']);
  });

  it('is not held up by a row that cannot be stored', async () => {
    const row = (id: number) => ({ ...createReceivePacket({ txt: '' }, 7, id, id), messageStatus: 'READ' });
    // Too many for one statement, so that some rows are stored before one fails.
    const many = Array.from({ length: 4000 }, (_, index) => row(index + 1));
    const rows = [...many, { ...row(4001), message: null as never }, row(4002)];
    await store.dispatch(messagingDbActionThunks.syncMessageData(rows, 1, 5));
    expect(list().slice(0, 2)).toEqual(['4002 Read', '4000 Read']);
    expect(await messagingDbHelper.getSyncMessagesFromDb(await getMessagingDb(), 12)).toHaveLength(4001);
  });
});

it.each([
  [
    'a received message',
    2,
    ['read 9', 'read 50'],
    ['null Sending', '51 Delivered', '50 Read', '40 Delivered', '9 Read'],
  ],
  [
    'an unsent message',
    0,
    ['read 9', 'read 50', 'read 51'],
    ['null Sending', '51 Read', '50 Read', '40 Delivered', '9 Read'],
  ],
  [
    'beyond the oldest',
    5,
    [],
    ['null Sending', '51 Delivered', '50 Delivered', '40 Delivered', '9 Delivered'],
  ],
])('reading from %s marks exactly what it reports', async (_, position, reported, after) => {
  await office.sync([text(9), text(50), text(51)], [text(40)]);
  await sendTextMessage('Unsent');
  await office.settled();
  office.requests.length = 0;
  const untouched = messaging().messages[3];
  await store.dispatch(updateInboxReadStatus(position, messaging().messages));
  expect([office.statuses(), list()]).toEqual([reported, after]);
  expect(messaging().messages[3]).toBe(untouched);
});

it('a message that failed can be deleted, and taken back; the backend hears of neither', async () => {
  await store.dispatch(sendDraft(draft));
  const [{ messageType, extraData } = {}] = office.requests.splice(0);
  office.receiver.parseMessage(String(messageType), { statusCode: 400 }, extraData);
  await office.settled();
  const id = Number(messaging().messages[0]?.vehicleMessageId);
  store.dispatch(undoOffer.deleteUnsent(id));
  await office.settled();
  expect(list()).toEqual([]);
  store.dispatch(undoOffer.undo());
  await office.settled();
  expect(list()).toEqual(['null Failed']);
  store.dispatch(undoOffer.deleteUnsent(id));
  store.dispatch(undoOffer.settle());
  await office.sync([]);
  expect([list(), office.requests]).toEqual([[], []]);
});

it('the backend hears of a deletion only when it can no longer be undone', async () => {
  await office.sync([1, 2, 3].map((id) => text(id, 'READ')));
  store.dispatch(undoOffer.deleteMessage(1));
  store.dispatch(undoOffer.undo());
  store.dispatch(undoOffer.deleteMessage(2));
  expect(office.statuses()).toEqual([]);
  store.dispatch(undoOffer.addFavorite(3));
  store.dispatch(undoOffer.undo());
  store.dispatch(undoOffer.settle());
  await office.settled();
  expect([list(), office.statuses()]).toEqual([['3 Read', '1 Read'], ['deleted 2']]);
  expect(messaging().messages.map(({ isFavorite }) => isFavorite)).toEqual(['false', 'false']);
});
