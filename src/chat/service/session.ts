/** The driver at the chat service: registered once after the sign-in, connected whenever the app is in front. */
import { claimNamespaces, userTokenClaims } from '@/core/constants/userTokenClaims';
import { store } from '@/core/store/store';
import { tryStep } from '@/core/utils/failures';
import { withinTime } from '@/core/utils/promises';
import { newUuid } from '@/core/utils/uuid';
import { isEmulator } from '@/platform/device/deviceInfo';
import { platformKind } from '@/platform/device/platformKind';
import { currentAppState } from '@/platform/lifecycle/appState';
import { getSecret, removeSecret, setSecret } from '@/platform/storage/secureStore';
import { currentSession } from '@/signin/currentSession';
import { authenticationStates } from '@/signin/state/authStates';
import { getRecentChatsData } from '../cache/conversationRows';
import { appInFront, noteChange, watchChanges } from '../cache/meanwhile';
import { messagingV2ActionThunks as thunks } from '../cache/messagingV2ActionThunks';
import { getMessagingDbReference, inChatTurn } from '../cache/messagingv2DbHelper';
import { chatLog, inBackground, logOutcome } from '../chatLog';
import type { ChatProfile, ChatResult } from '../client/ChatClient';
import { chatClient } from '../client/currentClient';
import { createMediaDirectory } from '../media/chatFolders';
import { NOTIFICATION_TOKEN, SDKLoginState, StatusCode, syncTypes, USER_TOKEN } from '../state/chatCodes';
import { chatState, getLoginUser, isRegistered, isSDKConnected, watchChatUser } from '../state/chatUser';
import type { ChatUser } from '../state/conversationsState';
import { messagingV2Actions as actions, type ChatCredentials } from '../state/messagingV2Actions';
import { syncContacts } from '../traffic/directory';
import { untilAnswered } from '../traffic/sending';
import { syncData, syncFavorites } from '../traffic/sync';
import { noteRegistration, registeredPushAddress, sdkLogout, signOutOthers } from './registrations';

export interface ChatLogin {
  /** The claims of the driver's identity token. */
  user: Readonly<Record<string, unknown>>;
  /** The device's push token. */
  token: string;
}

const mostRetries = 3;
/** The service wants a push token even from a device that has none. */
const placeholderToken = 'no-push-token';

/** Goes up with every sign-out of the chat, which comes a little before that of the app. */
let signOuts = 0;
/** The sign-in whose registration is waiting for its answer. */
let registering: string | undefined;

const currentSignIn = () => `${currentSession()} ${signOuts}`;
const isAccepted = ({ statusCode }: ChatResult) =>
  statusCode === StatusCode.SUCCESS || statusCode === StatusCode.ACTIVE;
const setLoginStatus = (state: SDKLoginState) => store.dispatch(actions.setLoginStatus(state));

/** Registers the signed-in driver, unless a registration is under way. */
export async function messagingLogin(): Promise<void> {
  const token = (await findPushAddress()) ?? placeholderToken;
  const { auth } = store.getState();
  chatLog.debug('Message Login |token |  ');
  if (!auth.user || auth.loggedInState !== authenticationStates.log_in_success)
    chatLog.debug('Message Login FAILED');
  else if (registering !== currentSignIn()) login({ user: auth.user, token });
}

async function findPushAddress(): Promise<string | undefined> {
  const stored = await getSecret(NOTIFICATION_TOKEN).catch(() => undefined);
  return (!isEmulator() && (store.getState().pubnub.token || stored)) || undefined;
}

/**
 * Registers again if the push service has given the device another address. The chat service learns of it in no other
 * way.
 */
export async function tellPushAddress(): Promise<void> {
  const address = await findPushAddress();
  const known = await registeredPushAddress(getLoginUser().id);
  if (address && address !== known && isRegistered() && isSDKConnected()) await messagingLogin();
}

export function login(driver: ChatLogin): void {
  setLoginStatus(SDKLoginState.LOGGING_IN);
  inBackground('Messaging SDK Register', sdkLogin(driver));
}

export async function sdkLogin({ user, token }: ChatLogin): Promise<void> {
  const id = String(user[userTokenClaims.quillon] ?? '');
  const profile = profileOf(user);
  const signIn = currentSignIn();
  const isWanted = () => signIn === currentSignIn();
  registering = signIn;
  await tryStep('sign-out of other chat users', () => signOutOthers(id, isWanted));
  // A registration for a driver who has left would take the connection from the next one.
  if (!isWanted()) return;
  const result = await chatClient()
    .register(id, true, {
      deviceOsVersion: '',
      deviceToken: token,
      deviceType: platformKind(),
      mobileNumber: '',
      mode: 0,
      voipDeviceToken: '',
      nickName: profile.nickName,
      resourceId: newUuid(),
    })
    .finally(() => {
      if (registering === signIn) registering = undefined;
    });
  chatLog.debug('Messaging SDK Register |', isAccepted(result) ? 'Success ' : 'FAILED ', result.statusCode);
  // A driver whom the service knows already may get no new token.
  const news = { pushAddress: token, ...(result.token && { token: result.token }) };
  if (isAccepted(result)) inBackground('Messaging SDK Register', noteRegistration(id, news));
  if (!isWanted()) {
    // The driver has left meanwhile, and the next one must not find this registration.
    if (result.token) await sdkLogout(result.token);
    return;
  }
  if (result.token) inBackground('Messaging SDK Register', setSecret(USER_TOKEN, result.token));
  if (!isAccepted(result)) return retryRegistration();
  await beginChat(id, result, profile);
  // During the registration the driver may have lost the network, or left the app.
  if (store.getState().device.isConnected === false) disconnect();
  else reconnect(currentAppState());
}

function profileOf(claims: ChatLogin['user']): ChatProfile {
  const text = (name: string) => (typeof claims[name] === 'string' ? claims[name] : undefined);
  return {
    firstName: text('given_name'),
    lastName: text('family_name'),
    nickName: [text('given_name'), text('family_name')].filter(Boolean).join(' '),
    email: text('email'),
    image: text('picture'),
    orgId: text(`${claimNamespaces.quillon}/org`),
  };
}

async function beginChat(id: string, credentials: ChatCredentials, profile: ChatProfile): Promise<void> {
  // Before all else, since events may follow and their rows need a user.
  store.dispatch(actions.setActiveUser(id, credentials));
  store.dispatch(actions.sdkDataSyncState(false, syncTypes.sdkApiFailed));
  const isSameUser = watchChatUser();
  await inChatTurn(async () => {
    await store.dispatch(
      thunks.setLoginData({ id, username: credentials.username, nickName: profile.nickName }),
    );
    const db = await getMessagingDbReference();
    const cached = db ? await getRecentChatsData(db, id) : [];
    if (cached.length > 0 && isSameUser()) store.dispatch(actions.setConversations(cached));
  }).catch((error: unknown) => chatLog.error('Messaging SDK Register | cache not read | ', error));
  if (!isSameUser()) return;
  await createMediaDirectory();
  inBackground('syncData', syncData());
  logOutcome('Register | setUserProfile', await chatClient().setUserProfile(profile));
}

function retryRegistration(): void {
  setLoginStatus(SDKLoginState.FAILED);
  if (chatState().syncRetry >= mostRetries) {
    store.dispatch(actions.sdkDataSyncState(true, syncTypes.sdkApiFailed));
    return;
  }
  store.dispatch(actions.syncRetry(1));
  inBackground('messagingLogin', messagingLogin());
}

export function connect(): void {
  setLoginStatus(SDKLoginState.CONNECTING);
  inBackground('Messaging SDK Login/Connect', sdkConnect(getLoginUser()));
}

/** Connects the chat. Here only a failure is noted; the connection listener notes a success. */
export async function sdkConnect({ username, password, resourceId }: ChatUser): Promise<void> {
  const result = await chatClient().login(username, password, true, resourceId);
  chatLog.debug(
    'Messaging SDK Login/Connect ',
    isAccepted(result) ? 'Success ' : 'FAILED ',
    result.statusCode,
  );
  // A try that has ended because the driver left the app has not failed: the app connects when he is back.
  const isWanted = getLoginUser().loggedInState === SDKLoginState.CONNECTING;
  if (!isAccepted(result) && isWanted) setLoginStatus(SDKLoginState.FAILED);
}

export function disconnect(): void {
  setLoginStatus(SDKLoginState.DISCONNECT);
  inBackground('Messaging SDK Disconnect', sdkDisconnect());
}

export async function sdkDisconnect(): Promise<ChatResult> {
  const result = await chatClient().logout();
  logOutcome('Disconnect', result);
  return result;
}

/** Milliseconds in which pictures can still go out after the driver has left the app. */
const partingLimit = 20_000;

async function disconnectWhenAnswered(): Promise<void> {
  const hasChanged = watchChanges();
  const start = Date.now();
  await withinTime(partingLimit, untilAnswered()).catch(() => undefined);
  // An iPhone may suspend an app that is not in front. Its connection is dead then, even if it does not say so.
  const wasStopped = Date.now() - start > 2 * partingLimit;
  const isBack = hasChanged(appInFront);
  if (!isBack || wasStopped) disconnect();
  if (isBack && wasStopped) connect();
}

/** Disconnects when the app leaves the foreground, and connects when it is back. Never interrupts a registration. */
export function reconnect(appState: string): void {
  noteChange(appInFront);
  const state = getLoginUser().loggedInState;
  const isClosed = state === SDKLoginState.DISCONNECT;
  if (state === SDKLoginState.LOGGING_IN || state === SDKLoginState.LOGOUT) return;
  if (/inactive|background/.test(appState) && !isClosed) {
    chatLog.debug('Messaging | reconnect ', 'disconnect');
    inBackground('Messaging SDK Disconnect', disconnectWhenAnswered());
  } else if (appState === 'active' && isClosed) {
    chatLog.debug('Messaging | reconnect ', 'connect');
    connect();
  }
}

/** Resolves when the token is off the device. Does not wait for the service, which may be out of reach. */
export async function logout(): Promise<void> {
  const isSameUser = watchChatUser();
  signOuts += 1;
  setLoginStatus(SDKLoginState.LOGOUT);
  const emptyQueue = () => isSameUser() && store.dispatch(actions.updateQueue([], true));
  inBackground('Messaging SDK Logout', sdkLogout(getLoginUser().token).then(emptyQueue));
  await removeSecret(USER_TOKEN);
}

/** Starts the steps that are still missing of the first synchronisation. */
export function checkSDKDataSyncState(): void {
  const { sdkSyncState, user } = chatState();
  if (!sdkSyncState.umContacts && sdkSyncState.registered) {
    chatLog.debug(' contacts not synced to device | re-sync complete contacts data ');
    syncContacts();
  }
  if (user.loggedInState !== SDKLoginState.SUCCESS && !sdkSyncState.registered) {
    chatLog.debug(' sdk not registered | registering the sdk ');
    inBackground('messagingLogin', messagingLogin());
  } else if (isSDKConnected() && !sdkSyncState.recentChat) {
    chatLog.debug(' re-sync complete conversations data ');
    inBackground('syncData', syncData());
  } else if (isSDKConnected() && !sdkSyncState.areFavouritesCurrent) {
    chatLog.debug(' re-sync favourite data ');
    inBackground('syncFavorites', syncFavorites());
  }
}
