import { toMilliseconds } from '../formats/timeUnits';
import { messageStatusCode } from '../state/chatCodes';
import { statesBefore } from '../state/messageProgress';
import type { ChatMessage } from '../state/serviceTypes';

/** What a page of the history speaks of: all that the service has from its oldest message on. Times in milliseconds. */
export interface PageRange {
  after: number;
  /** Where the page that was fetched before has begun; absent for the newest. */
  before?: number;
  /** Whether something has happened to a message since the page was asked for. */
  hasChanged?: (msgId: string) => boolean;
}

/** Speaks of nothing: what is not on such a page may be there all the same. */
export const noRange: PageRange = { after: Number.MAX_SAFE_INTEGER };

export interface StoredMessage {
  msg_id: string;
  msg_status: number;
  timestamp: number;
}

interface Differences {
  /** To be stored whole. */
  news: ChatMessage[];
  /** Stored messages that have come further, or whose time the phone had only guessed. */
  changed: ChatMessage[];
  /** Somebody has taken them back. */
  gone: string[];
}

/** What a page of the history says that the phone does not know yet. */
export function comparePage(
  page: readonly ChatMessage[],
  stored: readonly StoredMessage[],
  { after, before = Number.POSITIVE_INFINITY, hasChanged = () => false }: PageRange,
): Differences {
  const known = new Map(stored.map((row) => [row.msg_id, row]));
  const isHere = new Set(page.map(({ msgId }) => msgId));
  const current = page.filter(({ msgId }) => !hasChanged(msgId));
  const isSent = ({ msg_status }: StoredMessage) => msg_status <= messageStatusCode.READ;
  return {
    // Of a message that counts as unsent only the answer was lost.
    news: current.filter(({ msgId }) => !known.has(msgId) || !isSent(known.get(msgId)!)),
    changed: current.filter(({ msgId, msgStatus, timestamp }) => {
      const row = known.get(msgId);
      if (!row || !isSent(row)) return false;
      return (
        statesBefore(msgStatus).includes(row.msg_status) ||
        toMilliseconds(timestamp) !== Number(row.timestamp)
      );
    }),
    gone: stored
      .filter((row) => isSent(row) && row.timestamp > after && row.timestamp < before)
      .map(({ msg_id }) => msg_id)
      .filter((id) => !isHere.has(id) && !hasChanged(id)),
  };
}
