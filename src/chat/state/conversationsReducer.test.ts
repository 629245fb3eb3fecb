/*
 * Replays short sequences of chat actions through the reducer and checks the state that comes out.
 * Nothing is mocked: the expectations also cover the list updaters and the reducer of the open
 * conversation, to which unmatched actions are passed on. Each case begins at the initial state or
 * at a state loaded from saved data, so the cases share nothing and can run in any order.
 */
import type { UnknownAction } from 'redux';
import { expect, it } from 'vitest';
import { chatRow, conversationRow } from '../testing/chatRows';
import { conversationsReducer } from './conversationsReducer';
import { initialState, replyDefaultState, sdkSyncState } from './conversationsState';
import { conversationsTransform } from './conversationsTransform';
import { messagingV2Actions as actions } from './messagingV2Actions';

/**
 * Folds the actions from left to right, so their order is the order of events. Without any action
 * the result is the initial state itself.
 */
const after = (...steps: UnknownAction[]) => steps.reduce(conversationsReducer, initialState);
const dana = { id: 'dana', jid: 'dana@localhost', type: 'chat' } as const;
const arrives = (messageId: string) =>
  actions.newUnreadMessages({ count: 1, messageId, showOverlayMessage: true });
/**
 * The same action as an arrival, with the count -1. `recallMessage` tells a message that its
 * sender took back from one that the driver has seen.
 */
const read = (messageId: string, recallMessage?: boolean) =>
  actions.newUnreadMessages({ count: -1, messageId, recallMessage });

it('a registration that names no password keeps the stored one', () => {
  const { user } = after(
    actions.setActiveUser('ben', { token: 'a', password: 'p' }),
    actions.setActiveUser('ben', { token: 'b' }),
  );
  expect(user).toMatchObject({ token: 'b', password: 'p', connection: 'CONNECTED' });
});

it('messages arrive also in a state that an earlier version of the app has saved', () => {
  // The saved state lacks `recentSyncChats`. The reducer calls `includes` on that list, so loading
  // has to fill it in, or the action would throw.
  const { recentSyncChats: _, ...saved } = { ...sdkSyncState, registered: true };
  const state = conversationsTransform.load({ sdkSyncState: saved });
  const { sdkSyncState: now } = conversationsReducer(state, actions.sdkDataSyncState('dana'));
  expect(now).toMatchObject({ registered: true, recentSyncChats: ['dana'] });
});

it('a sign-out leaves only the reason for it', () => {
  const steps = [
    actions.setActiveUser('ben'),
    actions.syncRetry(2),
    read('1'),
    actions.setAccountState(true),
  ];
  // The account action sets two flags, and only `showSignOutMessage` may outlive the sign-out;
  // user, retries and unread messages go back to their defaults.
  expect(after(...steps, { type: 'LOGOUT' })).toEqual({ ...initialState, showSignOutMessage: true });
});

// Every case starts with messages 1 and 2 unread. Reading 1 twice lowers the count once, from 2 to
// 1. After both are recalled, reading the unknown message 3 must not take the count below 0.
// Scrolling down hides the button but leaves the count at 2.
it.each([
  ['two arrive out of sight', [], { totalUnreadCount: 2, unreadMsgId: ['1', '2'], showOverlayButton: true }],
  [
    'one is read twice',
    [read('1'), read('1')],
    { totalUnreadCount: 1, unreadMsgId: ['2'], showOverlayButton: false },
  ],
  ['one is recalled', [read('1', true)], { totalUnreadCount: 1, showOverlayButton: true }],
  [
    'both are recalled',
    [read('1', true), read('2', true), read('3')],
    { totalUnreadCount: 0, showOverlayButton: false },
  ],
  [
    'the driver scrolls down',
    [actions.newUnreadMessages({}, true)],
    { totalUnreadCount: 2, showOverlayButton: false },
  ],
])('counts the unread messages of the open conversation: %s', (_, steps, expected) => {
  expect(after(arrives('1'), arrives('2'), ...steps).activeConversation).toMatchObject(expected);
});

it('the header of the unread messages stays where it is, until it is cleared or the driver jumps', () => {
  const place = (msgId: string | null) => actions.updateNewMessageOverlayMsg({ msgId, index: 3 });
  const placed = after(place('1'));
  // `toBe` demands the very same state object, so a second placement must not even make a copy.
  expect(conversationsReducer(placed, place('2'))).toBe(placed);
  expect(after(place('1'), place(null), place('2')).newMessageOverlay.messageId).toBe('2');
  const jump = actions.newUnreadMessages({ count: 0, messageId: null }, false, '3');
  expect(after(place('1'), arrives('3'), jump)).toMatchObject({
    newMessageOverlay: { messageId: '3' },
    activeConversation: { showOverlayButton: false, totalUnreadCount: 1 },
  });
});

it('what the driver has read counts as read when the service confirms it, also after he has left the conversation', () => {
  const rows = [conversationRow('dana', { msg_id: '2', unread_count: 2 }), conversationRow('sofia')];
  const looked = [
    actions.setConversations(rows),
    actions.openSelectedConversation(rows[0]!),
    actions.resetChats(),
  ];
  // Opening and leaving the conversation does not touch its count; only the confirmation below
  // sets it to 0.
  expect(after(...looked)).toMatchObject({ groups: [{ unread_count: 2 }, {}], unreadConversations: 1 });
  const confirmed = { fromUserId: 'dana', msgId: '2', msgStatus: 2, unreadCount: 0 };
  expect(after(...looked, actions.updateRecentChatStatus(confirmed))).toMatchObject({
    groups: [{ unread_count: 0 }, {}],
    unreadConversations: 0,
  });
});

it('a tapped notification empties the open conversation only when it names another', () => {
  const open = [actions.setConversationItem(conversationRow('dana')), actions.setChats(dana, [chatRow('1')])];
  const tapped = (id: string) => after(...open, { type: 'CHANGE_CURRENT_PAGE', id });
  expect(tapped('dana')).toMatchObject({
    conversationId: 'dana',
    activeGroup: { chats: [{}] },
    showLoader: false,
  });
  expect(tapped('marek')).toMatchObject({
    conversationId: 'marek',
    activeGroup: { chats: [] },
    showLoader: true,
  });
});

it('messages that are acknowledged within one second keep their order', () => {
  const sent = Date.UTC(2024, 2, 5, 11);
  // The times come in milliseconds for a and c and in microseconds for b. All three fall within
  // 11:00:00, so `created_at` cannot order them, and the rows must stay newest first.
  const acknowledge = (msgId: string, timestamp: number) =>
    actions.updateSentMessageStatus({ fromUserId: 'dana', msgId, msgStatus: 0, timestamp }, true);
  const waiting = actions.setChats(dana, [chatRow('c'), chatRow('b'), chatRow('a')]);
  const { chats } = after(
    waiting,
    acknowledge('a', sent),
    acknowledge('b', (sent + 1) * 1000),
    acknowledge('c', sent + 2),
  ).activeGroup;
  expect(chats.map(({ msg_id, created_at }) => `${msg_id} ${created_at}`)).toEqual(
    ['c', 'b', 'a'].map((id) => `${id} 2024-03-05 11:00:00`),
  );
});

it('the search steps through its hits and stops at both ends', () => {
  const found = actions.searchConversationResults(
    [4, 7].map((index) => ({ index, msg_id: `m${index}`, message: '' })),
    'x',
  );
  const highlighted = (...steps: boolean[]) =>
    after(found, ...steps.map(actions.setSearchChatIndex)).search.searchHighlightMessageId;
  // True steps forward, false back. With hits at 4 and 7, a step back from the first stays at m4,
  // and two steps forward stop at m7.
  expect([highlighted(false), highlighted(true, true), highlighted(true, true, false)]).toEqual([
    'm4',
    'm7',
    'm4',
  ]);
  expect(after(found, actions.searchConversationResults([], 'y')).search.searchHighlightIndex).toBe(-1);
});

it('keeps one reply draft a conversation', () => {
  const draft = (conversationId: string, text: string) =>
    actions.updateReplyDraft({ ...replyDefaultState, conversationId, text, delete: !text });
  const { replyDraftMessages } = after(
    draft('a', '1'),
    draft('b', '2'),
    draft('c', '3'),
    draft('a', '4'),
    draft('c', ''),
  );
  // The second draft of a replaces its first and moves to the end; the empty text deletes that of
  // c.
  expect(replyDraftMessages.map(({ text }) => text)).toEqual(['2', '4']);
});
