/** Runs the chat while the app is open. It reacts to the sign-in, the network and its own state. */

import { shallowEqual } from 'react-redux';
import { bffConnectionStates } from '@/core/bff/bffConnectionStates';
import { whenReady } from '@/core/bff/whenReady';
import { appConstants } from '@/core/constants/appConstants';
import { driverPlatform } from '@/core/store/driverPlatform';
import { store } from '@/core/store/store';
import type { RootState } from '@/core/store/storeTypes';
import { currentAppState } from '@/platform/lifecycle/appState';
import { authenticationStates } from '@/signin/state/authStates';
import { messagingV2ActionThunks as thunks } from '../cache/messagingV2ActionThunks';
import { inChatTurn } from '../cache/messagingv2DbHelper';
import { getContacts } from '../cache/peopleRows';
import { chatLog, inBackground } from '../chatLog';
import { isDirectoryWhole } from '../display/partners';
import { getConversationId } from '../formats/conversationItems';
import { Connection, ConversationType, MessagingDBState, SDKLoginState } from '../state/chatCodes';
import { chatState, getLoginId, isRegistered, isSDKConnected, watchChatUser } from '../state/chatUser';
import { messagingV2Actions as actions } from '../state/messagingV2Actions';
import { MessagingSender } from '../traffic/directory';
import { queueUnansweredMessages, reSyncFailedMessageFromDb, resentQueueItem } from '../traffic/retries';
import { deleteBroadcastTable } from './chatToken';
import { FetchConversationMessages } from './FetchConversationMessages';
import { messagingInstance } from './messagingInstance';
import { signOutOthers } from './registrations';
import { checkSDKDataSyncState, messagingLogin, tellPushAddress } from './session';

/** Seconds after which the directory is fetched again. */
export const SYNC_TIME = 3600;

/** `act` runs at the start, and whenever one of the `values` has changed. */
type Reaction = [values: (state: RootState) => unknown[], act: () => unknown];

const isSignedIn = ({ auth }: RootState) => auth.loggedInState === authenticationStates.log_in_success;

const isChatDriver = (state = store.getState()) => isSignedIn(state) && driverPlatform(state) === 'fleet';

/** Begins when the saved state is loaded. Returns a function that stops the chat. */
export function runChat(): () => void {
  const pager = new FetchConversationMessages();
  const stopFollowing = follow([
    [() => [], forgetLastRun],
    [(state) => [isBroadcastTableDue(state)], () => isBroadcastTableDue() && deleteBroadcastTable(0)],
    [
      ({ conversations }) => [conversations.loadState, !conversations.db],
      () => chatState().db ?? store.dispatch(thunks.initMessgingV2Db()),
    ],
    [(state) => [isChatDriver(state) && state.conversations.user.id], takeUpLastRun],
    [({ device }) => [device.isConnected], finishSignOuts],
    [(state) => [isChatDriver(state), state.device.isConnected, state.config.environment], followNetwork],
    [
      (state) => {
        const { loadState, contacts, sdkSyncState, db } = state.conversations;
        return [isChatDriver(state), loadState, !db, contacts, sdkSyncState.registered];
      },
      keepDirectoryFresh,
    ],
    [({ conversations: { contacts, groups } }) => [contacts, groups.length], askForStrangers],
    [
      ({ conversations }) => [conversations.user.connection],
      () => {
        pager.startOver();
        // After a reconnect, does what the last connection has left undone. A registration does all of this by itself.
        if (isSDKConnected() && chatState().sdkSyncState.recentChat) checkSDKDataSyncState();
      },
    ],
    [
      ({ conversations, pubnub }) => [conversations.user.connection, pubnub.token],
      () => isSDKConnected() && tellPushAddress(),
    ],
    [
      ({ conversations: { user, sdkSyncState, groups } }) => [
        user.connection,
        sdkSyncState.conversationsSyncDetails,
        sdkSyncState.isListCurrent,
        groups.length,
      ],
      () => pager.run(),
    ],
    [
      ({ conversations }) => [getConversationId(conversations.conversation)],
      () => pager.hurry(getConversationId(chatState().conversation)),
    ],
    [
      ({ conversations }) => [conversations.user.connection, conversations.sdkSyncState.conversationSynced],
      resendFailed,
    ],
  ]);
  return () => {
    stopFollowing();
    pager.stop();
  };
}

/** Runs reactions after the code that dispatches has ended, so that they see all actions of a change together. */
function follow(reactions: readonly Reaction[]): () => void {
  const seen = new Map<Reaction, unknown[]>();
  let isPlanned = false;
  let isStopped = false;
  const react = () => {
    isPlanned = false;
    if (isStopped || !store.getState()._persist.rehydrated) return;
    for (const reaction of reactions) {
      const [valuesOf, act] = reaction;
      const values = valuesOf(store.getState());
      if (shallowEqual(values, seen.get(reaction))) continue;
      seen.set(reaction, values);
      inBackground('MessagingV2Loader', (async () => act())());
    }
  };
  const unsubscribe = store.subscribe(() => {
    if (!isPlanned) void Promise.resolve().then(react);
    isPlanned = true;
  });
  react();
  return () => {
    isStopped = true;
    unsubscribe();
  };
}

/** Clears the state of the connection, which is saved as it was when the app was closed. */
function forgetLastRun(): void {
  const { contacts } = chatState();
  if (isSDKConnected()) store.dispatch(actions.setConnection(Connection.DISCONNECTED));
  if (isRegistered()) store.dispatch(actions.setLoginStatus(SDKLoginState.DISCONNECT));
  if (contacts.loading) store.dispatch(actions.setContacts(contacts.lastSync, contacts.users, false));
}

function isBroadcastTableDue(state = store.getState()): boolean {
  const { auth, setting, bffReducer } = state;
  return (
    isSignedIn(state) &&
    setting.deleteBroadcastStatus !== appConstants.broadcastAPIStatus.success &&
    Boolean(auth.user?.[appConstants.userTokenClaims.quillon]) &&
    bffReducer.connectionState === bffConnectionStates.idle
  );
}

/** Reads list and open conversation from the cache: the saved state may be a moment older, and holds no messages. */
async function takeUpLastRun(): Promise<void> {
  if (!isChatDriver() || !getLoginId()) return;
  await inChatTurn(() => store.dispatch(thunks.rereadList()));
  await queueUnansweredMessages();
  const { activeGroup, conversation } = chatState();
  const { group, participants, isLoaded } = activeGroup;
  if (isLoaded || !group.id || group.id !== getConversationId(conversation)) return;
  await store.dispatch(thunks.getChats(group.id, group.type, participants));
  await store.dispatch(thunks.getFavoritesData(group.id));
}

/** Signs out former chat users for a driver who has no chat. For a driver with chat, the registration does that. */
async function finishSignOuts(): Promise<void> {
  if (isChatDriver() || !store.getState().device.isConnected) return;
  if (await messagingInstance.init()) await signOutOthers('', () => !isChatDriver());
}

async function followNetwork(): Promise<void> {
  // The client is set up even without network: the app may return to the foreground before the network changes.
  if (!isChatDriver() || !(await messagingInstance.init()) || !isChatDriver()) return;
  if (!store.getState().device.isConnected) {
    // The socket may notice the loss much later, and waiting messages go out only with a new connection.
    if (isRegistered()) messagingInstance.disconnect();
    return;
  }
  if (!isRegistered()) return messagingLogin();
  // The socket can be back before the phone knows of its network, and the queue waits for both.
  if (isSDKConnected()) inBackground('resentQueueItem', resentQueueItem());
  else if (currentAppState() === 'active') messagingInstance.connect();
  await whenReady();
  if (isChatDriver()) checkSDKDataSyncState();
}

/** Fetches the directory when it is old. Until it comes, the contacts that the device has stored are shown. */
async function keepDirectoryFresh(): Promise<void> {
  const { contacts, loadState, db } = chatState();
  if (!isChatDriver() || loadState === MessagingDBState.Fail) return;
  const isSameUser = watchChatUser();
  if (contacts.users.length === 0 && db) {
    // Colleagues who have used this device have stored the driver as one of their contacts.
    const stored = (await getContacts(db)).filter(({ id }) => id !== getLoginId());
    const isStillEmpty = chatState().contacts === contacts;
    // This changes the contacts in the state, which calls the function again.
    if (stored.length > 0 && isStillEmpty)
      return void store.dispatch(actions.setContacts(contacts.lastSync, stored, contacts.loading));
  }
  const isOld = Math.floor(Date.now() / 1000) - contacts.lastSync >= SYNC_TIME;
  if (!isOld || contacts.loading || !isRegistered()) return;
  await whenReady();
  if (isSameUser()) messagingInstance.syncContacts();
}

/** Asks for the people who write and are not in the directory: they may be new colleagues. */
async function askForStrangers(): Promise<void> {
  const { contacts, groups } = chatState();
  if (!isDirectoryWhole(contacts)) return;
  const known = new Set(contacts.users.map(({ id }) => id));
  for (const { conversation_id: id, chat_type } of groups) {
    const question = `${getLoginId()} ${id}`;
    if (chat_type !== ConversationType.DIRECT || known.has(id) || askedFor.has(question)) continue;
    askedFor.add(question);
    await MessagingSender(id);
  }
}

/** The pairs of driver and person that were asked for in this run. */
const askedFor = new Set<string>();

async function resendFailed(): Promise<void> {
  if (!isSDKConnected() || !chatState().sdkSyncState.conversationSynced) return;
  chatLog.debug('reSync Failed Message From Db started');
  await reSyncFailedMessageFromDb(chatState().groups);
}
