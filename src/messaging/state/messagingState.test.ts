/*
 * Checks the messaging state by running actions through the real reducer and comparing the result.
 * The first tests fold a list of actions over a partial state without a store. The restart test
 * sends such a state through the saving transform and JSON, and the search cases dispatch the
 * thunk to a store that is reset for each case.
 */
import { expect, it } from 'vitest';
import { MAPPROVIDER } from '@/core/map/mapConfig';
import { resetStore } from '@/core/store/testing/resetStore';
import { setSlices } from '@/core/store/testing/setSlices';
import type { Message } from './Message';
import { messagingActions as actions } from './messagingActions';
import { type MessagingState, messagingReducer, messagingStartState } from './messagingReducer';
import { messagingTransform } from './messagingTransform';
import { searchMessage } from './messagingUtils';

/**
 * The cast hides missing fields such as `id` and `messageId`, so a test that depends on them must
 * pass them. `fields` is spread last and replaces `message` as a whole.
 */
const received = (txt: string, fields: Partial<Message> = {}) =>
  ({
    messageType: 'Inbox',
    messageStatus: 'Delivered',
    message: { txt },
    isFavorite: 'false',
    ...fields,
  }) as Message;
const written = (txt: string, remoteUserId = '0', title = 'All Dispatchers') =>
  received(txt, { messageType: 'Outbox', remoteUserId, message: { txt, title } });
/**
 * Actions apply from left to right, each to the state that the one before it left.
 */
const after = (state: Partial<MessagingState>, ...past: { type: string }[]) =>
  past.reduce(messagingReducer, { ...messagingStartState, ...state });

it('counts what came after the last read message; own messages take a place but are no news', () => {
  const messages = [received('a', { messageStatus: 'Read' }), received('unread, but older')];
  // The list ends as d, c, b, a, older. The count skips d, takes c at position 2 and b at position
  // 3, and stops at a, which is read: 2 unread, banner at 3.
  expect(
    after({ messages }, ...[received('b'), received('c'), written('d')].map(actions.insertMessage)),
  ).toMatchObject({
    newMessages: 2,
    newMessageBannerCount: 3,
    newFocusMessageCount: 3,
    newMessageSnackBarCount: 2,
  });
});

it('an empty search keeps its field, an ended one does not', () => {
  const searching = {
    toggleSearchIsVisible: true,
    searchText: 'a',
    searchData: [1, 4],
    currentSearchIndex: 1,
  };
  // New hits keep the index only because there were hits before; otherwise it would start at 0.
  expect(after(searching, actions.updateSearchData([2, 5])).currentSearchIndex).toBe(1);
  expect(after(searching, actions.updateSearchText(''))).toMatchObject({
    toggleSearchIsVisible: true,
    searchData: [],
  });
  expect(after(searching, actions.updateSearchText()).toggleSearchIsVisible).toBe(false);
});

it('a sign-out leaves nothing but the open database', () => {
  const state = {
    loadState: 'success',
    messages: [received('a')],
    lastSyncTime: 5,
    addressBook: [],
  } as const;
  // Any load state other than `init` becomes `ready`.
  expect(after(state, { type: 'LOGOUT' })).toEqual({ ...messagingStartState, loadState: 'ready' });
});

it('a restart brings everything back but the loader that blocks the screen', () => {
  const kept = after({ messages: [received('new'), received('old')], deleteMessageId: 4 });
  const saved = messagingTransform.save({ ...kept, pushNotificationInfo: { showLoader: true } });
  expect(messagingTransform.load(JSON.parse(JSON.stringify(saved)))).toEqual(kept);
});

// Columns: title, search word, settings that differ from the defaults, expected positions. Marta's
// message at 3 counts twice, for addressee and text; the one at 4 goes to "0", so only its text
// counts.
it.each([
  ['plain text, in any case', 'GATE (', {}, [0]],
  ['a position by the word that stands for it', 'navigate', {}, [1]],
  ['no position without a map', 'navigate', { provider: MAPPROVIDER.NOMAPS }, []],
  ['an address by its word, not by what is hidden', 'link', {}, [2]],
  ['nothing that is hidden', 'example', {}, []],
  ['a named addressee as a hit of its own', 'marta', {}, [3, 3, 4]],
  ['positions among the favourites', 'link', { tab: 1 }, [0]],
  ['nothing for no text', '', {}, []],
])(
  'the search finds %s',
  (_, word, { provider = MAPPROVIDER.GOOGLE, tab = 0 }: { provider?: number; tab?: number }, hits) => {
    const store = resetStore();
    setSlices(store, { config: { map: { ...store.getState().config.map, provider } } });
    const messages = [
      received('At gate (3)'),
      received('Go to 52.37, 4.89'),
      received('See https://example.com/a', { isFavorite: 'TRUE' }),
      written('Hello Marta', '7', 'Marta'),
      written('Hello Marta', '0', 'Marta'),
    ];
    // On the favourites tab, the only favourite, at 2 in the full list, is expected at 0.
    store.dispatch(searchMessage(word, true, messages, tab));
    expect(store.getState().messagingReducer).toMatchObject({ searchData: hits, currentSearchIndex: 0 });
  },
);
