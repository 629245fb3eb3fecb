import { vi } from 'vitest';
import { BFFClient } from '@/core/bff/BFFClient';
import type { BffMessage } from '@/core/bff/BffMessage';
import { userTokenClaims } from '@/core/constants/userTokenClaims';
import { store } from '@/core/store/store';
import { setSlices } from '@/core/store/testing/setSlices';
import { vehicleLinkStates } from '@/signin/state/authStates';
import { MessageReceiver } from '../data/MessageReceiver';
import { getMessagingDb, messagingDbActionThunks } from '../state/messagingDbActionThunks';

export const messaging = () => store.getState().messagingReducer;

export function linkVehicle(id: number): void {
  const user = { sub: 'driver|1', [userTokenClaims.dovra]: { driverId: 1001 } };
  setSlices(store, {
    auth: { vehicle: { id, vehicleId: id }, vehicleLinkState: vehicleLinkStates.linked, user },
  });
}

/** A message of the channel. Each was written a minute after the one with the id before it. */
export const text = (ServerMsgId: number, Status = 'DELIVERED', Text = `Text ${ServerMsgId}`) => ({
  ServerMsgId,
  Status,
  Text,
  Addressee: 7,
  Time: ServerMsgId * 60,
});

/** Links a driver without messages to vehicle 12, in a dead spot: every request is noted and rejected. */
export async function playOffice() {
  store.dispatch({ type: 'CLEAR_STORAGE' });
  linkVehicle(12);
  await (await getMessagingDb()).recreate();
  const requests: BffMessage[] = [];
  vi.spyOn(BFFClient, 'sendMessage').mockImplementation((message) => {
    requests.push(message);
    return Promise.reject('not sending message because no internet connection');
  });
  const bodiesOf = (type: string) =>
    requests.filter(({ messageType }) => messageType === type).map(({ body }) => JSON.parse(String(body)));
  const receiver = new MessageReceiver();
  /** Waits until all earlier changes of the database are done. This change itself fails, so it alters nothing. */
  const settled = () => store.dispatch(messagingDbActionThunks.updateMessageFields(0, 'DELETE_FAVORITE', 0));
  return {
    requests,
    receiver,
    settled,
    sent: () => bodiesOf('SEND MESSAGE'),
    /** For example "read 3". */
    statuses: () => bodiesOf('UPDATE_MESSAGE').map(({ status, messageId }) => `${status} ${messageId}`),
    sync(Inbox: unknown[], Outbox: unknown[] = [], CleanMessages = 1) {
      receiver.syncTextMessages({ Inbox, Outbox, CleanMessages });
      return settled();
    },
    /** The backend accepts the request for the messages. Their list comes separately. */
    promiseList() {
      const { extraData } = requests.findLast(({ messageType }) => messageType === 'GET MESSAGES') ?? {};
      receiver.parseMessage('GET MESSAGES', { statusCode: 200 }, extraData);
    },
    /** The backend accepts a message. `position` counts the sent ones from 0. */
    accept(position: number, messageId: number) {
      const { body, extraData } =
        requests.filter(({ messageType }) => messageType === 'SEND MESSAGE')[position] ?? {};
      const json = { messageId, vehicleMessageId: JSON.parse(String(body)).vehicleMessageId };
      receiver.parseMessage('SEND MESSAGE', { statusCode: 200, json }, extraData);
      return settled();
    },
  };
}

export type Office = Awaited<ReturnType<typeof playOffice>>;
