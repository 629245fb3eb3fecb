/*
 * Reports the new value of one int buffer, named by its number.
 */
import { BufferNotificationType } from '../enumerations/BufferNotificationType';

export class IntBufferUpdated {
  readonly notificationType = BufferNotificationType.IntBufferUpdated;

  constructor(
    readonly index: number,
    readonly value: number,
  ) {}
}
