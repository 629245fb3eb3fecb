/** The driver's contacts: the other active users of the organisation, as the backend knows them. */
import { BaseReceiver } from '@/core/bff/BaseReceiver';
import { BFFClient } from '@/core/bff/BFFClient';
import { BffMessage, messagePriorities } from '@/core/bff/BffMessage';
import { driverBFFRoutes } from '@/core/bff/driverBFFRoutes';
import { type HttpResponse, httpActions, httpStatusCodes } from '@/core/bff/HttpResponse';
import { appConstants } from '@/core/constants/appConstants';
import { messagingConstants } from '@/core/constants/messagingConstants';
import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import { store } from '@/core/store/store';
import { inShapeOf } from '@/core/utils/inShapeOf';
import { currentSession } from '@/signin/currentSession';
import { messagingV2ActionThunks as thunks } from '../cache/messagingV2ActionThunks';
import { inBackground } from '../chatLog';
import type { Contact } from '../state/chatTypes';
import { chatState } from '../state/chatUser';
import { messagingV2Actions as actions } from '../state/messagingV2Actions';

export const UMMessageTypes = { USERS: 'GET_USERS' } as const;

const { messagingRequestTypes } = messagingConstants;

interface DirectoryUser {
  userId?: string | number;
  id?: string | number;
  displayName?: string;
  firstName?: string;
  lastName?: string;
  emailAddress?: string;
  avatarLink?: string;
  avatar?: string;
  state?: string;
  consentState?: string;
  roles?: { name: string }[];
}

/** Fields that must be texts: an object in one of them would break the page. */
const namesOfUser: DirectoryUser = { displayName: '', firstName: '', lastName: '', emailAddress: '' };

interface DirectoryPage {
  items?: DirectoryUser[];
  metadata?: { pagination?: { nextOffset?: string | number } };
}

const logInfo = (...parts: unknown[]) => logger.info(LogFeatures.COMMUNICATION, ...parts);

const ask = (route: string, type: string) =>
  BFFClient.sendMessage(
    new BffMessage(route, undefined, type, undefined, httpActions.get, messagePriorities.normal),
  );

export async function umSender(type: string, offset: string | number = '0'): Promise<void> {
  logInfo('umSender | sending message for organization: ', type, ' ', offset);
  try {
    await ask(driverBFFRoutes.userList(offset), type);
  } catch (error) {
    logger.error(LogFeatures.COMMUNICATION, 'umSender | error while trying to send message ', error);
    store.dispatch(actions.showLoader(false));
    askAgainLater();
  }
}

export const syncContacts = (): void => void umSender(UMMessageTypes.USERS);

/**
 * Milliseconds until a directory that could not be fetched is asked for again. Each pause is twice as long as the last.
 */
export const directoryPauses = { first: 15_000, longest: 300_000 };
let pause = 0;
let timer: ReturnType<typeof setTimeout> | undefined;

function askAgainLater(): void {
  const session = currentSession();
  clearTimeout(timer);
  pause = Math.min(Math.max(pause * 2, directoryPauses.first), directoryPauses.longest);
  timer = setTimeout(() => session === currentSession() && syncContacts(), pause);
}

/** Asks for a person who has written and is not in the directory. */
export async function MessagingSender(userId = ''): Promise<void> {
  const route = driverBFFRoutes.userDetails(userId);
  logInfo('messagingSender | req for user details:  ', route);
  try {
    await ask(route, messagingRequestTypes.umUserDetails);
  } catch (error) {
    logger.error(LogFeatures.COMMUNICATION, 'messagingSender | error while trying to send message ', error);
  }
}

const namesOf = (roles: unknown): string[] =>
  Array.isArray(roles) ? roles.flatMap((role) => role?.name ?? []) : [];

function toContact(user: DirectoryUser, name: string): Contact {
  return {
    name,
    first_name: user.firstName,
    last_name: user.lastName ?? '',
    email: user.emailAddress,
    avatar: user.avatarLink ?? user.avatar,
    id: String(user.userId ?? user.id ?? ''),
    status: user.state ?? user.consentState,
    roles: namesOf(user.roles).join(','),
  };
}

const fullName = ({ firstName, lastName }: DirectoryUser) => `${firstName ?? ''} ${lastName ?? ''}`;

const byName = (contacts: Contact[]) =>
  contacts.sort((a, b) => a.name.toLowerCase().localeCompare(b.name.toLowerCase()));

/** Takes the directory, page by page. */
export class UMReceiver extends BaseReceiver {
  constructor() {
    super('UMReceiver');
  }

  getMessageTypes(): readonly string[] {
    return Object.values(UMMessageTypes);
  }

  /** A late page is dropped: the next driver may be of another organisation. */
  override parseLate(): void {}

  override parseSuccess(type: string, response: HttpResponse, extra?: unknown): void {
    const { items, metadata } = (response.json ?? {}) as DirectoryPage;
    const ownId = store.getState().auth.user?.[appConstants.userTokenClaims.quillon];
    const { users: known, lastSync } = chatState().contacts;
    const page = (Array.isArray(items) ? items : [])
      .filter((user) => ['string', 'number'].includes(typeof user?.userId))
      .map((user) => inShapeOf(namesOfUser, user))
      .filter(({ state, userId }) => state === appConstants.IS_ACTIVE && String(userId) !== String(ownId))
      .map((user) => toContact(user, user.displayName ?? fullName(user)));
    const users = [...new Map([...page, ...known].map((contact) => [contact.id, contact])).values()];
    const nextOffset = metadata?.pagination?.nextOffset;
    if (nextOffset) {
      store.dispatch(actions.setContacts(lastSync, users, true));
      void umSender(UMMessageTypes.USERS, nextOffset);
    } else {
      clearTimeout(timer);
      pause = 0;
      inBackground('setContactData', store.dispatch(thunks.setContactData(byName(users))));
      store.dispatch(actions.showLoader(false));
      store.dispatch(actions.setContacts(Math.floor(Date.now() / 1000), users, false));
    }
    logInfo('UMReceiver | parseSuccess message of type: |', type, extra);
  }

  override parseError(type: string, response: HttpResponse, extra?: unknown): void {
    logInfo('UMReceiver | parseError message of type: | ', type, response, extra);
    store.dispatch(actions.showLoader(false));
    const { users, lastSync, loading } = chatState().contacts;
    if (loading) store.dispatch(actions.setContacts(lastSync, users, false));
    askAgainLater();
  }
}

/** Takes the details of one user. */
export class MessagingReceiver extends BaseReceiver {
  constructor() {
    super('MessagingReceiver');
  }

  getMessageTypes(): readonly string[] {
    return Object.values(messagingRequestTypes);
  }

  override parseLate(): void {}

  override parseSuccess(type: string, response: HttpResponse): void {
    const { status, data } = (response.json ?? {}) as { status?: number; data?: DirectoryUser };
    if (status !== httpStatusCodes.success || !data) return;
    const contact = toContact(data, fullName(data));
    const { users, lastSync } = chatState().contacts;
    inBackground('setContactData', store.dispatch(thunks.setContactData([contact])));
    logInfo('MessagingReceiver | parseSuccess message of type: |', type);
    const others = users.filter(({ id }) => id !== contact.id);
    store.dispatch(actions.setContacts(lastSync, byName([contact, ...others]), false));
  }

  override parseError(type: string, response: HttpResponse, extra?: unknown): void {
    logInfo('MessagingReceiver | parseError message of type: | ', type, response, extra);
  }
}
