/*
 * Works out the text that the fields open with and cuts it into a date and a time. An earlier
 * answer goes first, then the current time, the activity's time and the entry's buffer, in that
 * order. Dates are written in the asked format and the given time zone before they are split.
 */
import { formatDateTime } from 'component-kit/utils/formatDateTime';
import type { DateTimeEntry } from 'questionpath';
import type { BufferMaps } from '../../overview/getBufferValue';
import type { DateTimeFormat } from './DateTimeFormat';
import type { DateTimeTexts } from './DateTimeTexts';
import { getDateTimeFromStorage } from './getDateTimeFromStorage';
import { splitDateTime } from './splitDateTime';

interface StartSources {
  /** The earlier answer, if there is one. */
  recorded: string | undefined;
  asked: DateTimeFormat | undefined;
  buffers: BufferMaps;
  activityTime: Date | undefined;
  timezone: string | undefined;
}

/** What the fields hold at first: the earlier answer, else what the question proposes. */
export function getStartTexts(
  entry: DateTimeEntry,
  { recorded, asked, buffers, activityTime, timezone }: StartSources,
): DateTimeTexts {
  // Gives an empty text when there is no format to write in or no date to write.
  const write = (date: Date | undefined) =>
    asked && date ? formatDateTime(date, asked.format, timezone) : '';
  // The first flag that is set decides: a missing activity time leaves the fields empty and does
  // not fall through to the buffer.
  const propose = () => {
    if (entry.proposeCurrentTime) return write(new Date());
    if (entry.proposeTimeInActivity) return write(activityTime);
    return getDateTimeFromStorage(entry, buffers) ?? '';
  };
  // An empty recorded text counts as no answer, so the proposal is used then too.
  const text = recorded || propose();
  // Without a format nothing says where a date would end, so the whole text stays in the first
  // field.
  return asked ? splitDateTime(text) : { date: text, time: '' };
}
