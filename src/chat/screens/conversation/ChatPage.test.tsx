import { act, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { messagingV2ActionThunks } from '@/chat/cache/messagingV2ActionThunks';
import { gdprListenerHandler } from '@/chat/service/removedUsers';
import { type ChatOptionType, Connection, messageStatusCode, syncTypes } from '@/chat/state/chatCodes';
import type { ChatRow } from '@/chat/state/chatTypes';
import { ActiveContacts, initialState } from '@/chat/state/conversationsState';
import { messagingV2Actions } from '@/chat/state/messagingV2Actions';
import { press, pressText } from '@/core/screens/testing/press';
import { store } from '@/core/store/store';
import { pressBackKey } from '@/platform/input/backKey.node';
import { setAppState } from '@/platform/lifecycle/appState.node';
import {
  change,
  chat,
  dana,
  me,
  message,
  pass,
  picture,
  row,
  showChat,
  showConversation,
  textsOf,
  type,
} from '../testing/showChat';
import { noteDistance } from './MessageScroller';

const choose = async (option: ChatOptionType) => {
  await press('headerRightMenuID');
  await press(`menuItem${option}`);
};
const unread = { msg_status: messageStatusCode.DELIVERED };
const arrive = (added: ChatRow) => act(async () => store.dispatch(messagingV2Actions.addChatMessage(added)));
const markedBy = ({ markAsRead }: Awaited<ReturnType<typeof showChat>>) =>
  markAsRead.mock.calls.map(([{ msgId }]) => msgId).sort();

test('a message that is on the screen for half a second is reported as read, once; of a batch each picture', async () => {
  const batch = { ...unread, group_id: 'batch' };
  const service = await showConversation([
    message(1, { ...unread, from_id: me }),
    message(2, unread),
    picture(3, batch),
    picture(4, batch),
  ]);
  await pass(400);
  expect(markedBy(service)).toEqual([]);
  await pass(200);
  expect(markedBy(service)).toEqual(['m2', 'm3', 'm4']);
  await arrive(message(5, { from_id: me }));
  await pass(2000);
  expect(markedBy(service)).toHaveLength(3);
});

test('a long conversation opens at its first unread message, and what lies below the screen stays unread', async () => {
  const messages = Array.from({ length: 200 }, (_, minute) => message(minute, minute < 100 ? {} : unread));
  const service = await showConversation(messages);
  await pass(1000);
  expect(screen.getByTestId('newMessageHeader').parentElement?.textContent).toContain('Text 100');
  expect(screen.getAllByTestId('chatMessage').length).toBeLessThan(40);
  expect(markedBy(service)).not.toContain('m120');
  expect(chat().chatScrollOffsetPosition).toBe(-1);
});

test('nothing is read behind another page or in a pocket', async () => {
  const service = await showConversation([message(1)]);
  await choose('Favorites');
  await arrive(message(2, unread));
  await pass(2000);
  act(() => setAppState('background'));
  await press('leftComponent');
  await pass(2000);
  expect(markedBy(service)).toEqual([]);
  act(() => setAppState('active'));
  await pass(500);
  expect(markedBy(service)).toEqual(['m2']);
});

test('the search runs once for the whole word, keeps its hit when a message arrives, and ends with Back', async () => {
  await showConversation([
    message(1, { message: 'Gate 4' }),
    message(2, { message: 'Which gate?' }),
    message(3),
  ]);
  await type('messageTextField', 'Half a message');
  await choose('Search');
  const search = vi.spyOn(messagingV2ActionThunks, 'getSearchConversations');
  for (const text of ['g', 'ga', 'gate']) {
    await type('searchTextInput', text);
    await pass(200);
  }
  await pass(100);
  expect(search.mock.calls).toEqual([['gate']]);
  await press('arrowUp');
  await press('arrowUp');
  await arrive(message(4, { message: 'The gate is shut' }));
  expect(chat().search).toMatchObject({ searchHighlightMessageId: 'm1', searchPosition: 2 });

  await type('searchTextInput', 'ramp');
  await pass(300);
  expect(screen.getByText('No result found')).toBeTruthy();
  await act(async () => pressBackKey());
  expect(textsOf('headerTitle')).toEqual([dana.name]);
  expect(screen.getByTestId<HTMLTextAreaElement>('messageTextField').value).toBe('Half a message');
});

test.each([
  ['Search', 'Conversation is empty.'],
  ['Unread', 'Empty conversations cannot be set as unread'],
] as const)('%s in an empty conversation only says why not', async (option, notice) => {
  const service = await showConversation();
  await choose(option);
  expect(textsOf('resultSnackBar')).toEqual([notice]);
  expect(textsOf('headerTitle')).toEqual([dana.name]);
  expect(chat().groups[0]?.unread_conversation).toBe(0);
  expect(service.unreadChat).not.toHaveBeenCalled();
});

test.each([
  [200, []],
  [500, []],
  [400, [dana.name]],
])(
  'opening clears the unread mark; marking it again closes the page unless refused: %i',
  async (statusCode, titles) => {
    const service = await showConversation([message(1)], {
      groups: [row(dana.id, { unread_conversation: 1 })],
    });
    service.unreadChat.mockResolvedValue({ isSuccess: statusCode === 200, statusCode });
    await choose('Unread');
    expect(service.unreadChat.mock.calls.map(([{ id, status }]) => [id, status])).toEqual([
      [dana.id, false],
      [dana.id, true],
    ]);
    expect(textsOf('headerTitle')).toEqual(titles);
  },
);

test.each([
  ['1', ['User unknown']],
  ['2', []],
])(
  'the removal of kind %s of the other side has to be confirmed, and ends the writing',
  async (deletedType, titles) => {
    await showConversation([message(1)]);
    await act(async () => gdprListenerHandler({ removedUserId: dana.id, deletedType }));
    expect(screen.getByText('User Account deleted')).toBeTruthy();
    await pressText('Ok');
    await pass(1000);
    expect(textsOf('headerTitle')).toEqual(titles);
    expect(textsOf('connectionAlertMessage')).toHaveLength(titles.length);
    expect(screen.queryByTestId('messageTextField')).toBeNull();
  },
);

test('a colleague who is not in the directory yet can be answered, and gets the name when it comes', async () => {
  const contacts = { ...ActiveContacts, users: [], isSuccess: false };
  await showConversation([message(1)], {
    contacts,
    groups: [row(dana.id, { nick_name: 'Dana' })],
  });
  expect([textsOf('headerTitle'), textsOf('connectionAlertMessage')]).toEqual([['Dana'], []]);
  expect(screen.getByTestId('messageTextField')).toBeTruthy();
  await change({ conversations: { contacts: { ...contacts, users: [dana], lastSync: 1 } } });
  expect(textsOf('headerTitle')).toEqual([dana.name]);

  await change({ conversations: { contacts: { ...contacts, lastSync: 1 } } });
  expect([textsOf('headerTitle'), textsOf('connectionAlertMessage')]).toEqual([
    ['User unknown'],
    [expect.any(String)],
  ]);
  expect(screen.queryByTestId('messageTextField')).toBeNull();
});

test('the button of the unread messages leads to the one after the last that was read', async () => {
  await showConversation([message(1), message(2, { from_id: me })]);
  for (const minute of [3, 4]) {
    await arrive(message(minute, unread));
    const info = { count: 1, messageId: `m${minute}`, showOverlayMessage: true };
    await act(async () => store.dispatch(messagingV2Actions.newUnreadMessages(info)));
  }
  await pressText('2 unread messages');
  expect(screen.queryByTestId('overlayActionId')).toBeNull();
  expect(chat().newMessageOverlay.messageId).toBe('m3');
});

test('an empty conversation waits for its history, and only for that', async () => {
  await showConversation();
  expect(screen.getByText(/^Please wait while we check/)).toBeTruthy();
  const completed = { conversationId: dana.id, status: 'completed' } as const;
  await act(async () => store.dispatch(messagingV2Actions.conversationSyncUpdate(completed)));
  expect(screen.getByText('Let’s start chatting')).toBeTruthy();
});

test('only the end, exactly 20 points from it and beyond are told apart', async () => {
  await showChat();
  const positions = [300, 10, 20, 0].map((distance) => {
    act(() => store.dispatch(noteDistance(distance)));
    return chat().chatScrollOffsetPosition;
  });
  expect(positions).toEqual([-1, -1, 20, 0]);
});

test('more than a screenful from somebody new opens at the first message', async () => {
  const service = await showConversation(Array.from({ length: 30 }, (_, minute) => message(minute, unread)));
  await pass(1000);
  expect(screen.getByTestId('newMessageHeader').parentElement?.textContent).toContain('Text 0');
  expect(markedBy(service)).not.toContain('m29');
});

test('nothing counts as read before the list has told how much is unread, however long the chat takes to connect', async () => {
  const service = await showConversation([message(1, unread)], { sdkSyncState: initialState.sdkSyncState });
  const connect = (connection: Connection) =>
    act(async () => store.dispatch(messagingV2Actions.setConnection(connection)));
  await connect(Connection.DISCONNECTED);
  await pass(10_000);
  await connect(Connection.CONNECTED);
  await pass(1000);
  expect(markedBy(service)).toEqual([]);
  await act(async () =>
    store.dispatch(messagingV2Actions.sdkDataSyncState(true, syncTypes.recentConversations)),
  );
  await pass(1000);
  expect(markedBy(service)).toEqual(['m1']);
});

test('unread messages show at once, and the driver is led to the first of them when older ones have come', async () => {
  const service = await showConversation(
    Array.from({ length: 20 }, (_, minute) => message(minute + 10, unread)),
    { groups: [row(dana.id, { unread_count: 25 })] },
  );
  await pass(1000);
  expect([markedBy(service), textsOf('chatMessage').join()]).toEqual([
    [],
    expect.stringContaining('Text 29'),
  ]);
  const older = Array.from({ length: 5 }, (_, minute) => message(minute, unread)).reverse();
  await act(async () =>
    store.dispatch(messagingV2Actions.setActiveGroupChats([...chat().activeGroup.chats, ...older])),
  );
  await pass(1000);
  expect(screen.getByTestId('newMessageHeader').parentElement?.textContent).toContain('Text 0');
});
