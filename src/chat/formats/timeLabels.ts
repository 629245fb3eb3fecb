import { formatDateTime } from 'component-kit/utils/formatDateTime';
import { ChatType } from '../state/chatCodes';

export const DATE_FORMAT_d_MMM_YYYY = 'd MMM YYYY';

const minute = 60_000;
const day = 24 * 60 * minute;
const today = 'Today';
const storedForm = /^\d{4}-\d\d-\d\d \d\d:\d\d:\d\d$/;

/** The label of a stored time: how long ago in the conversation list, the time of day in a bubble. */
export function getFormatedDateTime(
  createdAt: string | null | undefined,
  timeZone?: string,
  kind: ChatType = ChatType.RECENT_CHAT,
): string | null {
  return createdAt ? formatMessageDateTime(convertUTCTOLocalTimeStamp(createdAt), timeZone, kind) : null;
}

export function convertUTCTOLocalTimeStamp(text: string): Date {
  return new Date(storedForm.test(text) ? `${text.replace(' ', 'T')}Z` : text);
}

export function formatMessageDateTime(
  date: Date,
  timeZone?: string,
  kind: ChatType = ChatType.RECENT_CHAT,
): string | null {
  if (Number.isNaN(date.getTime())) return null;
  const dayLabel = kind === ChatType.RECENT_CHAT ? formatMessageDate(date, timeZone) : today;
  return dayLabel === today ? formatMessageTime(date, kind) : dayLabel;
}

/** Gives "today" for less than half a day. `getFormatedDateTime` then shows the time instead. */
export function formatMessageDate(date: Date, timeZone?: string): string | null {
  const days = (Date.now() - date.getTime()) / day;
  if (!days) return null;
  return Math.round(days) === 0 ? today : formatDay(date, timeZone);
}

/** "5 Mar", and "5 Mar 2022" for another year. */
export function formatDay(date: Date, timeZone?: string): string {
  return date.getFullYear() === new Date().getFullYear()
    ? formatDateTime(date, 'd MMM')
    : formatDateTime(date, DATE_FORMAT_d_MMM_YYYY, timeZone);
}

export function formatMessageTime(date: Date, kind: ChatType = ChatType.RECENT_CHAT): string {
  const timeOfDay = [date.getHours(), date.getMinutes()]
    .map((part) => String(part).padStart(2, '0'))
    .join(':');
  const minutes = (Date.now() - date.getTime()) / minute;
  if (kind === ChatType.CHAT || !minutes) return timeOfDay;
  if (Math.abs(minutes) <= 0.5) return 'Now';
  const whole = Math.round(minutes);
  if (whole >= 60) return timeOfDay;
  return whole === 1 ? '1 min ago' : `${whole} mins ago`;
}

/** Reads the text in the device's zone. */
export function isSameYear(text: string): boolean {
  return new Date(text.replace(' ', 'T')).getFullYear() === new Date().getFullYear();
}
