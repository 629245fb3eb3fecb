/*
 * Reports that a buffer has lost its value, so it carries the buffer's kind and number but no
 * value.
 */
import { BufferNotificationType } from '../enumerations/BufferNotificationType';
import type { BufferType } from '../enumerations/instructionSetFormat';

export class BufferValueRemoved {
  readonly notificationType = BufferNotificationType.BufferValueRemoved;

  constructor(
    readonly type: BufferType,
    readonly index: number,
  ) {}
}
