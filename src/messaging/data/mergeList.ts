import { secondsSince2000ToDateTime } from '@/core/utils/dateTimeUtils';
import { newestIdOf } from '../state/Message';
import { isReadStatus, messageStatusType } from '../state/messageConstants';
import type { NewMessage } from './messagePackets';
import type { StoredMessage } from './messagingDbHelper';

/** A message in the phone's database. */
export interface OwnMessage extends StoredMessage {
  /** 1 if the driver has deleted the message. */
  isDelete: number;
}

interface Merged {
  /** The messages to store, in the order in which the office got them: their times have only whole seconds. */
  news: NewMessage[];
  /** The rows of unsent messages that have reached the office after all. */
  arrived: number[];
  /** The rows of messages that have left the queue and are not in the list: the office must have refused them. */
  refused: number[];
  /**
   * The rows of messages that both the driver and the office have deleted. The driver may still undo his other
   * deletions.
   */
  settled: number[];
}

const { sent, notReceived, error, outbox } = messageStatusType;

/** Seconds by which the phone's clock may be ahead of the backend's. */
const clockTolerance = 60;

const textOf = ({ message }: { message: string }): unknown => JSON.parse(message).txt;

/**
 * Completes the office's list with what only the phone knows. The list may have been on its way when the driver read,
 * answered or deleted a message, and must not undo that. Besides, it has the driver's own messages without their
 * pictures, the addressee's name, and the message that they answer.
 */
export function mergeList(listed: readonly NewMessage[], own: readonly OwnMessage[]): Merged {
  const accepted = own.filter(({ messageId }) => messageId !== null);
  const known = new Map(accepted.map((message) => [message.messageId, message]));
  /** It has left the queue. The office may then have any time on its copy, however wrong the phone's clock is. */
  const isAnswered = ({ messageStatus }: OwnMessage) =>
    messageStatus === sent || messageStatus === notReceived;
  // Refused messages come last: the office hardly has a copy of them.
  const isRefused = ({ messageStatus }: OwnMessage) => Number(messageStatus === error);
  const unsent = own
    .filter(({ messageId, isDelete }) => messageId === null && isDelete !== 1)
    .sort((one, other) => isRefused(one) - isRefused(other) || one.id - other.id);
  const newest = newestIdOf(listed);
  const ids = new Set(listed.map(({ messageId = null }) => messageId));
  const settled = accepted
    .filter(({ messageId, isDelete }) => isDelete === 1 && Number(messageId) < newest && !ids.has(messageId))
    .map(({ id }) => id);
  const merged: Merged = { news: [], arrived: [], refused: [], settled };

  /**
   * The unsent message to which a copy in the list belongs. If the app was ended just after the backend took a message,
   * the phone still holds it as unsent: it would say "Sending" for good, beside the copy. The copy has the same text,
   * is new in the list, and is not older than one that may still wait.
   */
  const findArrived = (copy: NewMessage): OwnMessage | undefined => {
    if (copy.messageType !== outbox || unsent.length === 0) return undefined;
    const latest = secondsSince2000ToDateTime(copy.createDatetime + clockTolerance);
    const place = unsent.findIndex(
      (message) =>
        (isAnswered(message) || message.createDatetime <= latest) && textOf(message) === textOf(copy),
    );
    const [found] = place < 0 ? [] : unsent.splice(place, 1);
    if (found) merged.arrived.push(found.id);
    return found;
  };

  for (const row of [...listed].sort((one, other) => (one.messageId ?? 0) - (other.messageId ?? 0))) {
    const same = known.get(row.messageId ?? null);
    const mine = same ?? findArrived(row);
    if (!mine) merged.news.push(row);
    else if (mine.isDelete !== 1)
      merged.news.push({ ...row, ...marksOf(row, same), ...contentsOf(row, mine) });
  }
  merged.refused = unsent.filter(({ messageStatus }) => messageStatus === sent).map(({ id }) => id);
  return merged;
}

/** A message that the driver has read does not become unread again. */
function marksOf({ messageStatus }: NewMessage, same?: OwnMessage): Partial<NewMessage> {
  if (!same || isReadStatus(messageStatus)) return {};
  return { messageStatus: same.messageStatus ?? undefined, relatedMessageId: same.relatedMessageId };
}

function contentsOf(row: NewMessage, mine: OwnMessage): Partial<NewMessage> {
  if (row.messageType !== outbox) return {};
  const { message, remoteUserId, vehicleMessageId, relatedMessageId } = mine;
  return {
    message,
    remoteUserId: remoteUserId ?? undefined,
    vehicleMessageId: vehicleMessageId ?? row.vehicleMessageId,
    relatedMessageId,
  };
}
