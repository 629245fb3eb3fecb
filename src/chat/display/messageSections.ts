/** The rows of a conversation as its list shows them: by day, and the pictures of a batch as one entry. */
import { dateHelper } from 'component-kit/utils/dateHelper';
import { store } from '@/core/store/store';
import { generateMediaObject, isMediaMessage } from '../formats/pictureRecords';
import { convertUTCTOLocalTimeStamp, formatDay } from '../formats/timeLabels';
import { getTime } from '../formats/timeUnits';
import { messageStatusCode, messagingController } from '../state/chatCodes';
import { unreadCountOf } from '../state/chatListUpdaters';
import type { ChatRow } from '../state/chatTypes';
import { chatState, getLoginUser } from '../state/chatUser';
import type { ConversationsState } from '../state/conversationsState';
import { messagingV2Actions } from '../state/messagingV2Actions';

export interface DateSection {
  /** When the day begins. Titles can be the same, since they are read in the driver's time zone. */
  day: string;
  title: string;
  /** Newest first. */
  data: ChatRow[];
  /** The id of the day's oldest entry. */
  sectionLastMessageId: string;
}

/**
 * The entries by their rows. An unchanged row keeps its entry, so that a new message draws one bubble and not
 * thousands.
 */
let entries = new WeakMap<ChatRow, ChatRow>();
let entriesAreFor = '';

/**
 * Takes the rows newest first, and gives them in that order too. Changes nothing in the state: see
 * `placeNewMessageHeader`.
 */
export function filterByDate(rows: readonly ChatRow[], timeZone?: string): DateSection[] {
  const { id: userId, token } = getLoginUser();
  if (entriesAreFor !== `${userId} ${token}`) entries = new WeakMap();
  entriesAreFor = `${userId} ${token}`;

  const days = new Map<string, Day>();
  let day: Day | undefined;
  for (const row of rows) {
    const time = row.created_at ?? '';
    // Nearly every row is of the same day as the one before it.
    if (!day || time < day.begin || time >= day.end) {
      const found = dayOf(time, timeZone);
      day = days.get(found.begin) ?? found;
      days.set(day.begin, day);
    }
    const entry = entryOf(row, userId);
    const batch = entry.view_file ? undefined : entry.group_id;
    const newer = batch ? day.byKey.get(batch) : undefined;
    day.byKey.set(batch || entry.msg_id, newer ? joined(newer, entry) : entry);
  }
  return [...days.values()].map(({ begin, title, byKey }) => {
    const data = [...byKey.values()];
    return { day: begin, title, data, sectionLastMessageId: data.at(-1)?.msg_id ?? '' };
  });
}

/** A day of the device, from midnight to midnight. Its bounds have the form of `created_at`. */
interface Day {
  begin: string;
  end: string;
  title: string;
  /** Newest first. */
  byKey: Map<string, ChatRow>;
}

function dayOf(createdAt: string, timeZone?: string): Day {
  const time = convertUTCTOLocalTimeStamp(createdAt);
  const at = (hour: number) => new Date(time.getFullYear(), time.getMonth(), time.getDate(), hour);
  return {
    begin: getTime(at(0).getTime()),
    end: getTime(at(24).getTime()),
    title: titleOf(at(12), timeZone),
    byKey: new Map(),
  };
}

/** A day of this year has its month in English. */
function titleOf(noon: Date, timeZone?: string): string {
  if (Number.isNaN(noon.getTime())) return '';
  if (noon.getFullYear() === new Date().getFullYear()) dateHelper.setDateLocale('en', true);
  return formatDay(noon, timeZone);
}

/** The row of a text serves as its entry: copying thousands of rows would make a conversation slow to open. */
function entryOf(row: ChatRow, userId: string): ChatRow {
  if (!isMediaMessage(row.msg_type)) return row;
  const view_file = row.from_id === userId ? 0 : (row.view_file ?? 0);
  const entry = entries.get(row) ?? {
    ...row,
    view_file,
    images: view_file ? [] : [generateMediaObject(row)],
  };
  entries.set(row, entry);
  return entry;
}

/**
 * Joins two pictures of a batch. The batch has the fields of its oldest message, and counts as failed when any picture
 * has failed.
 */
function joined(newer: ChatRow, older: ChatRow): ChatRow {
  const known = newer.images ?? [];
  const added = (older.images ?? []).filter(({ msg_id }) => !known.some((image) => image.msg_id === msg_id));
  const images = [...known, ...added];
  const hasFailed = images.some(({ msg_status }) => msg_status === messageStatusCode.FAILED);
  return {
    ...newer,
    ...older,
    images,
    caption: images.find(({ caption }) => caption)?.caption ?? '',
    msg_status: hasFailed ? messageStatusCode.FAILED : older.msg_status,
  };
}

const isUnread = ({ msg_status, from_id }: ChatRow, userId: string) =>
  from_id !== userId && msg_status < messageStatusCode.READ;

/**
 * Puts the header of the unread messages above the oldest of them, unless it has a place already. To be called from an
 * effect.
 */
export function placeNewMessageHeader(rows: readonly ChatRow[]): void {
  const { newMessageOverlay, user } = chatState();
  if (newMessageOverlay.messageId) return;
  const lastRead = rows.findIndex(
    ({ msg_status, from_id }) => from_id !== user.id && msg_status === messageStatusCode.READ,
  );
  const newer = lastRead < 0 ? rows : rows.slice(0, lastRead);
  const index = newer.findLastIndex((row) => isUnread(row, user.id));
  const msgId = newer[index]?.msg_id;
  if (msgId) store.dispatch(messagingV2Actions.updateNewMessageOverlayMsg({ msgId, index: index + 1 }));
}

/** Whether unread messages of the open conversation are still to come, for a driver who has network. */
export function areUnreadAwaited({ activeGroup, groups, user, sdkSyncState }: ConversationsState): boolean {
  const { id } = activeGroup.group;
  // Only the list tells how many there are.
  if (!sdkSyncState.isListCurrent) return true;
  const isWhole = sdkSyncState.conversationsSyncDetails.some(
    ({ conversationId, status }) => conversationId === id && status === messagingController.completed,
  );
  if (isWhole) return false;
  const here = activeGroup.chats.filter((row) => isUnread(row, user.id));
  return unreadCountOf(groups.find(({ conversation_id }) => conversation_id === id)) > here.length;
}
