/*
 * Defines what observers are told when a buffer changes. Each notification class fixes its own
 * `notificationType`, and the union of the classes is what an observer receives, one awaited call
 * at a time.
 */
import type { BufferType } from '../enumerations/instructionSetFormat';
import type { ExactNumber } from './exactNumber';

export enum BufferNotificationType {
  BufferValueRemoved = 0,
  DoubleBufferUpdated = 1,
  IntBufferUpdated = 2,
  StringBufferUpdated = 3,
}

export class BufferValueRemoved {
  readonly notificationType = BufferNotificationType.BufferValueRemoved;

  constructor(
    readonly type: BufferType,
    readonly index: number,
  ) {}
}

/**
 * The value is a text when the number has more digits than a `number` can hold exactly.
 */
export class DoubleBufferUpdated {
  readonly notificationType = BufferNotificationType.DoubleBufferUpdated;

  constructor(
    readonly index: number,
    readonly value: ExactNumber,
  ) {}
}

export class IntBufferUpdated {
  readonly notificationType = BufferNotificationType.IntBufferUpdated;

  constructor(
    readonly index: number,
    readonly value: ExactNumber,
  ) {}
}

export class StringBufferUpdated {
  readonly notificationType = BufferNotificationType.StringBufferUpdated;

  constructor(
    readonly index: number,
    readonly value: string,
  ) {}
}

/**
 * A check on `notificationType` narrows the union to one class, so a new class needs a type number
 * of its own.
 */
export type BufferNotification =
  BufferValueRemoved | DoubleBufferUpdated | IntBufferUpdated | StringBufferUpdated;

export interface BufferObserver {
  receiveNotificationAsync(notification: BufferNotification): Promise<void>;
}
