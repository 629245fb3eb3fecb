import { type BufferMaps, getBufferValue } from '../overview/getBufferValue';
import type { TypedEntry } from './TypedEntry';

/** What the entry's buffer proposes; an empty text for nothing. */
export function getProposedText({ displayFromStorage }: TypedEntry, buffers: BufferMaps): string {
  return String((displayFromStorage && getBufferValue(displayFromStorage, buffers)) ?? '');
}
