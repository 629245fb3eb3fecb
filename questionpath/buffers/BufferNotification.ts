/*
 * Joins three kinds of buffer update and the removal into one union that a receiver can narrow.
 */
import type { BufferValueRemoved } from './BufferValueRemoved';
import type { DoubleBufferUpdated } from './DoubleBufferUpdated';
import type { IntBufferUpdated } from './IntBufferUpdated';
import type { StringBufferUpdated } from './StringBufferUpdated';

export type BufferNotification =
  BufferValueRemoved | DoubleBufferUpdated | IntBufferUpdated | StringBufferUpdated;
