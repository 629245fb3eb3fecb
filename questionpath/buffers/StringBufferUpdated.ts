/*
 * Reports the new text of one string buffer, named by its number.
 */
import { BufferNotificationType } from '../enumerations/BufferNotificationType';

export class StringBufferUpdated {
  readonly notificationType = BufferNotificationType.StringBufferUpdated;

  constructor(
    readonly index: number,
    readonly value: string,
  ) {}
}
