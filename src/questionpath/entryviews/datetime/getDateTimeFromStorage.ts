/*
 * Reads the buffer that an entry points at and hands its value on as text, whatever type it had.
 */
import type { DateTimeEntry } from 'questionpath';
import { type BufferMaps, getBufferValue } from '../../overview/getBufferValue';

/** What the entry's buffer proposes. */
export function getDateTimeFromStorage(
  { displayFromStorage }: DateTimeEntry,
  buffers: BufferMaps,
): string | undefined {
  const value = displayFromStorage && getBufferValue(displayFromStorage, buffers);
  // Keeps undefined apart from text, because String(undefined) would put the word "undefined" in
  // the field.
  return value === undefined ? undefined : String(value);
}
