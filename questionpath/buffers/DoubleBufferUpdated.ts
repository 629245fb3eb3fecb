/*
 * Reports the new value of one double buffer, named by its number.
 */
import { BufferNotificationType } from '../enumerations/BufferNotificationType';

export class DoubleBufferUpdated {
  readonly notificationType = BufferNotificationType.DoubleBufferUpdated;

  constructor(
    readonly index: number,
    readonly value: number,
  ) {}
}
