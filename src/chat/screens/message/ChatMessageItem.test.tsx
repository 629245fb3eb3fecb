import { act, fireEvent, screen } from '@testing-library/react';
import { afterEach, describe, expect, test, vi } from 'vitest';
import { getUserMapsPreference, updateUserMapsPreference } from '@/chat/cache/loginRows';
import { messagingV2ActionThunks } from '@/chat/cache/messagingV2ActionThunks';
import { chatClient } from '@/chat/client/currentClient';
import { messagingInstance } from '@/chat/service/messagingInstance';
import { Connection, ConversationType, messageStatusCode, SDKQueueType } from '@/chat/state/chatCodes';
import type { ChatRow } from '@/chat/state/chatTypes';
import { defaultSendState } from '@/chat/state/conversationsState';
import { messagingV2Actions } from '@/chat/state/messagingV2Actions';
import { press, pressText } from '@/core/screens/testing/press';
import { store } from '@/core/store/store';
import { setNetworkState } from '@/platform/device/network.node';
import { setPlatformKind } from '@/platform/device/platformKind.node';
import { documentsFolder, makeDir, writeText } from '@/platform/files/files';
import { fileViewer } from '@/platform/files/fileViewer.node';
import { pressBackKey } from '@/platform/input/backKey.node';
import { links } from '@/platform/otherapps/links.node';
import {
  change,
  longPress,
  me,
  message,
  pass,
  picture,
  row,
  showConversation,
  textsOf,
  until,
} from '../testing/showChat';
import { placeCard } from './MessageOptionsMenu';

const failed = { from_id: me, msg_status: messageStatusCode.FAILED };
const disconnect = () =>
  act(async () => store.dispatch(messagingV2Actions.setConnection(Connection.DISCONNECTED)));
const optionsOnView = () => textsOf('menuItem');

afterEach(() => {
  setPlatformKind('android');
  Object.assign(links, { opened: [], refusedSchemes: [] });
  fileViewer.opened.length = 0;
});

test.each<[string, Partial<ChatRow>, string[]]>([
  ['received', {}, ['Reply', 'Add to favorites']],
  ['own and unread', { from_id: me, msg_status: 1 }, ['Recall message', 'Reply', 'Add to favorites']],
  ['own, read and a favourite', { from_id: me, favourite_status: 1 }, ['Reply', 'Remove from favorites']],
])('the options of a message that is %s', async (_, fields, options) => {
  await showConversation([message(1, fields)]);
  await longPress('Text 1');
  expect(optionsOnView()).toEqual(options);
  act(() => setNetworkState({ isConnected: false }));
  expect(optionsOnView()).toEqual([]);
  await disconnect();
  await longPress('Text 1');
  expect(optionsOnView()).toEqual([]);
});

test('a batch of pictures is recalled as a whole', async () => {
  const own = { from_id: me, msg_status: 0, group_id: 'batch' };
  const service = await showConversation([
    picture(1, own),
    picture(2, own),
    picture(3, { ...own, caption: 'Seal' }),
  ]);
  await longPress('Seal');
  await pressText('Recall message');
  expect(service.unsendMessage.mock.calls).toEqual([[{ jid: 'dana@localhost', msgIds: ['m3', 'm2', 'm1'] }]]);
});

test('in a group a reply names the member, and the message has a page that only its button closes', async () => {
  vi.spyOn(messagingInstance, 'getParticipants').mockResolvedValue([]);
  const inGroup = { conversation_id: 'team', chat_type: ConversationType.GROUP };
  await showConversation([message(1, { ...inGroup, nick_name: 'Eve' })], {
    groups: [row('team', { ...inGroup, name: 'Team' })],
  });
  await longPress('Text 1');
  await pressText('Reply');
  expect(textsOf('userNameId')).toEqual(['Eve']);

  await longPress(screen.getByTestId('textBubbleText'));
  await pressText('Message info');
  await act(async () => pressBackKey());
  expect(screen.getByText('No one has seen this message')).toBeTruthy();
  await press('closeButton');
  expect(textsOf('headerTitle')).toEqual(['Team']);
});

test.each([
  [
    { y: 100, height: 60, sender: false, type: 'text' },
    { top: 118, start: 16 },
  ],
  [
    { y: 100, height: 60, sender: true, type: 'image' },
    { top: 200, start: 984 },
  ],
  [
    { y: 600, height: 60, sender: false, type: 'text' },
    { top: 356, start: 16 },
  ],
  [
    { y: 60, height: 700, sender: false, type: 'text' },
    { top: 16, start: 16 },
  ],
])('on a tablet the options of %o stand at %o', (bubble, place) => {
  expect(placeCard(bubble, 2, { width: 1280, height: 800 })).toEqual(place);
});

test('a failed message goes again from the queue, else anew, and not at all without a connection', async () => {
  const params = { ...defaultSendState, msgId: 'm1', text: 'Queued' };
  const queue = [{ id: 'q', referenceId: 'm1', type: SDKQueueType.SEND, params }];
  const service = await showConversation([message(1, failed), message(2, failed)], { queue });
  const sendText = vi.spyOn(chatClient(), 'sendTextMessage').mockResolvedValue({ statusCode: 200 });
  await pressText('Text 1');
  expect(service.sendMessage.mock.calls).toEqual([[params, true, true]]);
  await pressText('Text 2');
  const sentIds = () => [
    ...service.sendMessage.mock.calls.map(([{ msgId }]) => msgId),
    ...sendText.mock.calls.map((call) => call[2]),
  ];
  await vi.waitFor(() => expect(sentIds()).toEqual(['m1', 'm2']));

  await disconnect();
  await change({ device: { isConnected: false } });
  await pass(5000);
  await pressText('Text 1');
  expect(sentIds()).toHaveLength(2);
  expect(
    screen.getByText('Your messages will be synchronized once a connection is established'),
  ).toBeTruthy();
});

test('a message waits while its next try comes by itself, and has failed when the service refuses it', async () => {
  const params = { ...defaultSendState, msgId: 'm1' };
  const item = { id: 'q', referenceId: 'm1', type: SDKQueueType.SEND, params };
  await showConversation([message(1, failed)], { queue: [item] });
  const state = () => screen.queryByTestId('messageStatus')?.getAttribute('aria-label');
  expect([state(), screen.queryByTestId('textBubbleError')]).toEqual(['Waiting', null]);
  await change({ conversations: { queue: [{ ...item, isRefused: true }] } });
  expect([state(), textsOf('textBubbleError')]).toEqual([undefined, ['Sending failed. Tap to retry']]);
  await disconnect();
  expect([state(), screen.queryByTestId('textBubbleError')]).toEqual(['Waiting', null]);
});

describe('a document', () => {
  const document = { msg_type: 'file', fileName: '../../cmr.pdf', file_url: '../token', from_id: me };

  test('is fetched into the documents under a plain name, and can be opened again after a failure', async () => {
    const fetch = vi.spyOn(globalThis, 'fetch').mockResolvedValueOnce(new Response('Gone', { status: 404 }));
    await showConversation([picture(1, document)]);
    await press('imageParentView');
    await until(() => expect(textsOf('messageSnackBar')).toEqual(['This file is no longer available']));
    fetch.mockResolvedValueOnce(new Response('%PDF'));
    await press('imageParentView');
    await press('imageParentView');
    await vi.waitFor(() => expect(fileViewer.opened).toEqual([`${documentsFolder}/cmr.pdf.token`]));
    expect(fetch).toHaveBeenCalledTimes(2);
  });

  test('that is on the device opens while another waits for an answer that never comes', async () => {
    const fetch = vi.spyOn(globalThis, 'fetch').mockReturnValue(new Promise(() => {}));
    const path = `${documentsFolder}/note.pdf`;
    await makeDir(documentsFolder);
    await writeText(path, '%PDF');
    await showConversation([
      picture(1, document),
      picture(2, { ...document, file_url: 'other', local_path: `file://${path}` }),
    ]);
    const [own, waiting] = screen.getAllByTestId('imageParentView');
    act(() => void fireEvent.click(waiting!));
    await vi.waitFor(() => expect(fetch).toHaveBeenCalledTimes(1));
    act(() => void fireEvent.click(own!));
    await vi.waitFor(() => expect(fileViewer.opened).toEqual([path]));
  });

  test.each([
    ['file', 'Prices.xlsx', 'application/vnd.openxmlformats-officedocument.spreadsheetml.sheet'],
    ['video', 'Ramp.mp4', 'video/mp4'],
  ])(
    'of a kind that the app cannot show (%s) has its name, and opens with what the device has',
    async (...given) => {
      const [msg_type, fileName, kind] = given;
      const local_path = `file:///media/${fileName}`;
      await showConversation([
        picture(1, { msg_type, fileName, local_path, is_downloaded: 1, caption: 'Look' }),
      ]);
      await change({ device: { isConnected: false } });
      expect(textsOf('chatMessage')[0]).toMatch(`${fileName}Look`);
      await press('imageParentView');
      await vi.waitFor(() => expect(fileViewer.kinds.at(-1)).toBe(kind));
    },
  );

  test('opens without network from where it was stored', async () => {
    await showConversation([picture(1, { ...document, local_path: 'file:///media/cmr.pdf' })]);
    await change({ device: { isConnected: false } });
    await press('imageParentView');
    expect(fileViewer.opened).toEqual(['/media/cmr.pdf']);
  });
});

test.each([
  ['Call 123456789012', 'tel:123456789012'],
  ['A&B (#4) 51.2,4.4', 'geo:51.2,4.4?q=51.2,4.4(A%26B %28%234%29 51.2,4.4)'],
  ['See https://depot.test/a', 'https://depot.test/a'],
])('the link in "%s" opens %s', async (text, link) => {
  await showConversation([message(1, { message: text })]);
  await press('textBubbleLink');
  expect(links.opened).toEqual([link]);
});

test('on iOS the driver chooses the map app, until he has chosen one for always', async () => {
  setPlatformKind('ios');
  await showConversation([message(1, { message: 'Here 51.2,4.4' })]);
  await store.dispatch(messagingV2ActionThunks.setLoginData({ id: me }));
  await updateUserMapsPreference('Keine');
  const tapLink = async (check: () => void) => {
    await press('textBubbleLink');
    await until(check);
  };
  const waze = 'waze://?ll=51.2,4.4&zoom=16&navigate=yes';

  links.refusedSchemes = ['here', 'com'];
  await tapLink(() => expect(optionsOnView()).toEqual(['Open with', 'Apple Maps', 'Waze Navigation']));
  await pressText('Waze Navigation');
  await pressText('Always');
  await tapLink(() => expect(links.opened).toEqual([waze, waze]));

  links.refusedSchemes.push('waze', 'maps');
  await tapLink(() => screen.getByText('No maps supported application found'));
  expect(await getUserMapsPreference()).toBe('None');
});
