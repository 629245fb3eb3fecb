import type { DbHelper } from '@/core/database/DbHelper';
import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import type { AppThunk, RootState } from '@/core/store/storeTypes';
import { takeTurns } from '@/core/utils/promises';
import type { SqlParameter } from '@/platform/storage/sql';
import type { NewMessage } from '../data/messagePackets';
import { getWaitingMessages, requestMessages, sendMessageStatus } from '../data/messageServiceSender';
import { messagingDbHelper } from '../data/messagingDbHelper';
import { type Message, newestIdOf, unreadRun } from './Message';
import {
  type MessagingDbUpdateType,
  messagingDbUpdateTypes,
  messagingLoadStates,
  updateStatusTypes,
} from './messageConstants';
import { messagingActions, messagingActionTypes } from './messagingActions';

type Step = AppThunk<Promise<unknown>>;
type VehicleId = Message['vehicleId'];

const { MESSAGING } = LogFeatures;

let opening: Promise<DbHelper> | undefined;

/** The one database connection of the process. After a failure, the next call tries again. */
export function getMessagingDb(): Promise<DbHelper> {
  opening ??= messagingDbHelper.initMessagingDb().catch(() => {
    opening = undefined;
    return Promise.reject();
  });
  return opening;
}

export function markMessageAsReceived(messageId: number): void {
  sendMessageStatus(updateStatusTypes.delivered, messageId).then(
    () => logger.info(MESSAGING, 'MessagingActions | MessageReceivedUpdate | success'),
    (error) => logger.error(MESSAGING, 'MessagingActions | MessageReceivedUpdate | failed', error),
  );
}

/** Each thunk changes first the database and then the state. A failure is logged, and leaves the state unchanged. */
export const messagingDbActionThunks = {
  initMessagingDb: (): Step => async (dispatch) => {
    const db = await getMessagingDb().catch(() => undefined);
    dispatch({ type: messagingActionTypes.initMessagingDb, db });
  },

  /**
   * Reads the stored messages, and adds those that are only in the queue: the app may have been ended after a message
   * was queued and before it was stored.
   */
  reloadMessages: (): Step =>
    change(
      'reloadMessages ',
      async (db, vehicleId) => {
        const waiting = await getWaitingMessages(vehicleId).catch(() => undefined);
        if (waiting) {
          await messagingDbHelper.insertMissing(db, vehicleId, waiting);
          const numbers = waiting.flatMap(({ vehicleMessageId }) => vehicleMessageId ?? []);
          await messagingDbHelper.markAnswered(db, vehicleId, numbers);
        }
        return messagingDbHelper.getSyncMessagesFromDb(db, vehicleId);
      },
      (list) => (dispatch, getState) =>
        dispatch(showList(list, false, getState().messagingReducer.loadState)),
    ),

  /**
   * Takes its turn at once, but writes the row only after `after`. Resolves with "known" for a message that the phone has
   * already.
   */
  insertMessage: (row: NewMessage, after?: Promise<unknown>): AppThunk<Promise<unknown>> =>
    change(
      'insertMessage | failed',
      async (db, vehicleId) => {
        await after;
        // A list may have brought the message before, and the driver may have read or deleted it since.
        if (await messagingDbHelper.isStored(db, vehicleId, row)) return 'known';
        return messagingDbHelper.insertMessage(db, vehicleId, row);
      },
      (message) => (dispatch) => {
        if (message === 'known') return;
        if (!message) throw new Error('The message was not stored');
        dispatch(messagingActions.insertMessage(message));
        logger.info(MESSAGING, 'MessagingActions | insertMessage | success', message.id);
      },
    ),

  updateMessageFields: (
    messageId: number,
    kind: MessagingDbUpdateType,
    value: SqlParameter,
    updateFocusMessage = false,
    ofVehicle?: VehicleId,
  ): Step =>
    change(
      'updateMessageFields ',
      async (db, vehicleId) => {
        if (kind === messagingDbUpdateTypes.UPDATE_FAVORITE) {
          const { insertFavoriteMessage, deleteFavoriteFromDb } = messagingDbHelper;
          await (value === 'true' ? insertFavoriteMessage : deleteFavoriteFromDb)(db, vehicleId, messageId);
        }
        return messagingDbHelper.updateMessageFields(db, vehicleId, messageId, kind, value);
      },
      (list) => showList(list, updateFocusMessage),
      ofVehicle,
    ),

  syncMessageData:
    (rows: readonly NewMessage[], clean: unknown, syncTime: number): Step =>
    (dispatch, getState) => {
      dispatch(messagingActions.takeList(newestIdOf(rows)));
      const { listedUpTo } = getState().messagingReducer;
      const sync = change(
        'syncMessageData ',
        (db, vehicleId) => messagingDbHelper.syncMessages(db, vehicleId, rows, clean, listedUpTo),
        (list) => () => {
          const { unread, bannerCount } = unreadRun(list);
          for (const { messageId } of unread) if (messageId !== null) markMessageAsReceived(messageId);
          const { success } = messagingLoadStates;
          dispatch(
            messagingActions.updateSyncMessagesData(list, unread.length, bannerCount, success, syncTime),
          );
          // Either the list is older than these messages, or the office has withdrawn them. A new list will tell.
          const newest = newestIdOf(list);
          const { vehicle } = getState().auth;
          if (clean === 1 && newest > listedUpTo && vehicle) void requestMessages(vehicle.id, newest);
        },
      );
      return dispatch(sync);
    },
};

/**
 * Changes take turns. Otherwise a sync could delete rows that are just being written, or an answer miss the row of its
 * message.
 */
const inTurn = takeTurns();

function change<Result>(
  failureText: string,
  write: (db: DbHelper, vehicleId: VehicleId) => Promise<Result>,
  show: (result: Result) => AppThunk<unknown>,
  ofVehicle?: VehicleId,
): AppThunk<Promise<Result | undefined>> {
  return (dispatch, getState) => {
    const vehicleId = ofVehicle ?? linkedVehicleId(getState());
    return inTurn(async () => {
      if (vehicleId === undefined) throw new Error('No vehicle is linked');
      const result = await write(await getMessagingDb(), vehicleId);
      // The driver may have left the vehicle meanwhile.
      if (linkedVehicleId(getState()) === vehicleId) await dispatch(show(result));
      return result;
    }).catch((error: unknown) => {
      logger.error(MESSAGING, `MessagingActions | ${failureText}`, error);
      return undefined;
    });
  };
}

export function linkedVehicleId({ auth: { vehicle } }: RootState): VehicleId | undefined {
  return (vehicle?.vehicleId as VehicleId | undefined) ?? vehicle?.id;
}

function showList(
  list: readonly Message[],
  updateFocusMessage: boolean,
  loadState: RootState['messagingReducer']['loadState'] = messagingLoadStates.success,
): AppThunk {
  return (dispatch, getState) => {
    const messages = keepUnchanged(list, getState().messagingReducer.messages);
    const { unread, bannerCount } = unreadRun(messages);
    dispatch(
      messagingActions.updateMessagesData(
        messages,
        unread.length,
        bannerCount,
        updateFocusMessage,
        loadState,
      ),
    );
  };
}

const tellingFields = [
  'createDatetime',
  'messageId',
  'messageStatus',
  'isFavorite',
  'relatedMessageId',
] as const;

/** Unchanged messages stay the same objects, so that they are neither drawn nor saved again. */
function keepUnchanged(list: readonly Message[], shown: readonly Message[]): Message[] {
  const byId = new Map(shown.map((message) => [message.id, message]));
  return list.map((message) => {
    const known = byId.get(message.id);
    return known && tellingFields.every((field) => known[field] === message[field]) ? known : message;
  });
}
