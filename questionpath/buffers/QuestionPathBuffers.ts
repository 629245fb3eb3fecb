import { BufferType, type NumericCompareType } from '../enumerations/instructionSetFormat';
import type { BufferReference } from './BufferReference';
import type { BufferNotification, BufferObserver } from './bufferNotifications';
import {
  BufferValueRemoved,
  DoubleBufferUpdated,
  IntBufferUpdated,
  StringBufferUpdated,
} from './bufferNotifications';
import { type ExactNumber, toExactNumber, toNumber, toWholeNumber } from './exactNumber';
import { isInRelation } from './isInRelation';

/**
 * The numbered buffers in which question paths keep answers and working values. They live in memory; to keep them over
 * a restart, the app observes the changes.
 *
 * A value is converted to the kind of the buffer that it is written to; a text that is no number leaves a number buffer
 * without a value. An instruction that names no buffer reads nothing and writes nothing.
 */
export class QuestionPathBuffers {
  intBuffers = new Map<number, ExactNumber>();
  doubleBuffers = new Map<number, ExactNumber>();
  stringBuffers = new Map<number, string>();
  observers: BufferObserver[] = [];

  /** Replaces all buffers. Saved numbers can come back as texts such as "5.0". */
  populate(
    intBuffers: ReadonlyMap<number, ExactNumber>,
    doubleBuffers: ReadonlyMap<number, ExactNumber>,
    stringBuffers: ReadonlyMap<number, string>,
  ): void {
    this.intBuffers = toNumberMap(intBuffers);
    this.doubleBuffers = toNumberMap(doubleBuffers);
    this.stringBuffers = new Map(stringBuffers);
  }

  registerObserver(observer: BufferObserver): void {
    this.observers.push(observer);
  }

  removeObserver(observer: BufferObserver): void {
    const index = this.observers.indexOf(observer);
    if (index >= 0) this.observers.splice(index, 1);
  }

  getString(reference: BufferReference | undefined): string | undefined {
    return this.getValue(reference)?.toString();
  }

  /** The value as a number to calculate with. A long number loses its last digits. */
  getInt(reference: BufferReference | undefined): number | undefined {
    return toNumber(this.getValue(reference));
  }

  getStringByIndex(index: number): string | undefined {
    return this.stringBuffers.get(index);
  }

  setStringAsync(reference: BufferReference | undefined, text: string): Promise<void> {
    return this.setValueAsync(reference, text);
  }

  setIntAsync(reference: BufferReference | undefined, value: ExactNumber): Promise<void> {
    return this.setValueAsync(reference, toWholeNumber(value));
  }

  setDoubleAsync(reference: BufferReference | undefined, value: ExactNumber): Promise<void> {
    return this.setValueAsync(reference, value);
  }

  async removeAsync(reference: BufferReference | undefined): Promise<void> {
    if (!reference) return;
    this.getBuffersOfType(reference.type).delete(reference.index);
    await this.notifyObserversAsync(new BufferValueRemoved(reference.type, reference.index));
  }

  /** Whether the buffer's value, on the left, stands in the relation to the given value. */
  compare(
    reference: BufferReference | undefined,
    compareType: NumericCompareType | undefined,
    value: number | string,
  ): boolean {
    return !!reference && isInRelation(this.getValueOrEmpty(reference), compareType, value);
  }

  compareBufferValues(
    reference: BufferReference | undefined,
    compareType: NumericCompareType | undefined,
    otherReference: BufferReference | undefined,
  ): boolean {
    return !!otherReference && this.compare(reference, compareType, this.getValueOrEmpty(otherReference));
  }

  /** Lowers the number by one, a missing one from 0, and tells whether it is still above 0. */
  async decrement(reference: BufferReference | undefined): Promise<boolean> {
    const value = (this.getInt(reference) ?? 0) - 1;
    await this.setValueAsync(reference, value);
    return value > 0;
  }

  /** Gives the destination the value of the source, or leaves it without one. */
  copyAsync(source: BufferReference | undefined, destination: BufferReference | undefined): Promise<void> {
    return this.setValueAsync(destination, this.getValue(source));
  }

  private async setValueAsync(
    reference: BufferReference | undefined,
    value: ExactNumber | undefined,
  ): Promise<void> {
    if (!reference) return;
    const { index, type } = reference;
    if (type === BufferType.String && value !== undefined) {
      const text = String(value);
      this.stringBuffers.set(index, text);
      return this.notifyObserversAsync(new StringBufferUpdated(index, text));
    }
    const number = typeof value === 'string' ? toExactNumber(value) : toNumber(value);
    if (number === undefined) return this.removeAsync(reference);
    if (type === BufferType.Double) {
      this.doubleBuffers.set(index, number);
      return this.notifyObserversAsync(new DoubleBufferUpdated(index, number));
    }
    const whole = toWholeNumber(number);
    this.intBuffers.set(index, whole);
    return this.notifyObserversAsync(new IntBufferUpdated(index, whole));
  }

  private getValue(reference: BufferReference | undefined): ExactNumber | undefined {
    return reference && this.getBuffersOfType(reference.type).get(reference.index);
  }

  private getValueOrEmpty(reference: BufferReference): ExactNumber {
    return this.getValue(reference) ?? (reference.type === BufferType.String ? '' : 0);
  }

  private getBuffersOfType(type: BufferType): Map<number, ExactNumber> {
    if (type === BufferType.String) return this.stringBuffers;
    return type === BufferType.Double ? this.doubleBuffers : this.intBuffers;
  }

  private async notifyObserversAsync(notification: BufferNotification): Promise<void> {
    for (const observer of this.observers) await observer.receiveNotificationAsync(notification);
  }
}

function toNumberMap(values: ReadonlyMap<number, ExactNumber>): Map<number, ExactNumber> {
  const numbers = new Map<number, ExactNumber>();
  for (const [index, value] of values) {
    // A small or large number was saved as "1e-7".
    const number = toExactNumber(String(value)) ?? (value === '' ? Number.NaN : Number(value));
    if (typeof number === 'string' || Number.isFinite(number)) numbers.set(index, number);
  }
  return numbers;
}
