import { secondsSince2000ToDateTime } from '@/core/utils/dateTimeUtils';
import { newestIdOf } from '../state/Message';
import { messageStatusType } from '../state/messageConstants';
import type { NewMessage } from './messagePackets';
import type { StoredMessage } from './messagingDbHelper';

/** As the phone holds it. */
export interface OwnMessage extends StoredMessage {
  /** 1: the driver has deleted it. */
  isDelete: number;
}

interface Merged {
  /** What is to be stored of the list, in the order in which the office got it: the times are whole seconds. */
  news: NewMessage[];
  /** The rows of unsent messages that turn out to have arrived. */
  arrived: number[];
  /** The rows of messages that the driver has deleted, and the office, too. The others he may still take back. */
  settled: number[];
}

const { received, error, outbox } = messageStatusType;

/** Seconds by which the phone's clock may be ahead of the backend's. */
const clockTolerance = 60;

const textOf = ({ message }: { message: string }): unknown => JSON.parse(message).txt;

/**
 * Puts what is the driver's own over a list of the office. It may have been on its way already when he read, answered
 * or deleted a message: that stands. And the office returns his own messages without their pictures, the addressee's
 * name and what they answer.
 */
export function mergeList(listed: readonly NewMessage[], own: readonly OwnMessage[]): Merged {
  const accepted = own.filter(({ messageId }) => messageId !== null);
  const known = new Map(accepted.map((message) => [message.messageId, message]));
  // The office's list hardly has a copy of a message that it refused.
  const isRefused = ({ messageStatus }: OwnMessage) => Number(messageStatus === error);
  const unsent = own
    .filter(({ messageId, isDelete }) => messageId === null && isDelete !== 1)
    .sort((one, other) => isRefused(one) - isRefused(other) || one.id - other.id);
  const newest = newestIdOf(listed);
  const ids = new Set(listed.map(({ messageId = null }) => messageId));
  const settled = accepted
    .filter(({ messageId, isDelete }) => isDelete === 1 && Number(messageId) < newest && !ids.has(messageId))
    .map(({ id }) => id);
  const merged: Merged = { news: [], arrived: [], settled };

  /**
   * An app that is ended just after the backend has taken a message never notes that. The message would stand there as
   * "Sending" for good, beside its copy: the one with its text that is new in a list, and not older than itself.
   */
  const findArrived = (copy: NewMessage): OwnMessage | undefined => {
    if (copy.messageType !== outbox || unsent.length === 0) return undefined;
    const latest = secondsSince2000ToDateTime(copy.createDatetime + clockTolerance);
    const place = unsent.findIndex(
      (message) => message.createDatetime <= latest && textOf(message) === textOf(copy),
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
  return merged;
}

/** What he has read is not news again. */
function marksOf({ messageStatus }: NewMessage, same?: OwnMessage): Partial<NewMessage> {
  if (!same || messageStatus !== received) return {};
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
