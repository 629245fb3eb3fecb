import type { PlainRecord } from 'component-kit/utils/isPlainRecord';

/** What happens to one slice on its way to the saved state and back. */
export interface SliceTransform<Slice> {
  /** The slice as data that JSON can hold. */
  save(slice: Slice): object;
  /** The slice from what JSON gave back. An error leaves the slice at its start state. */
  load(stored: PlainRecord): Slice;
}
