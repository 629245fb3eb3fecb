/*
 * Describes a question with a numeric answer: its limits, its digit counts and the hint derived
 * from them. It checks no answer itself.
 */
import { InstructionType } from '../enumerations/instructionSetFormat';
import type { NumericCompare } from '../values/entryValues';
import type { EntryVisitor, EntryVisitorAsync } from './EntryVisitor';
import { InputEntry } from './InputEntry';

export class NumericEntry extends InputEntry {
  isMod97 = false;
  scanAllowed = false;
  canBeZero = false;
  canBeNegative = false;
  numbers = 0;
  decimals = 0;
  numericCompare?: NumericCompare;

  constructor(id: number) {
    super(InstructionType.Numeric, id);
  }

  accept(visitor: EntryVisitor): void {
    visitor.visitNumericEntry(this);
  }

  acceptAsync(visitor: EntryVisitorAsync): Promise<void> {
    return visitor.visitNumericEntryAsync(this);
  }

  /** The format of the answer, such as "(-/+)###.##". */
  getHintText(): string {
    // Without whole digits there is no hint, even when `decimals` is set. Returning here also
    // keeps a negative count from `repeat`, which would throw a RangeError.
    if (this.numbers <= 0) return '';
    const decimals = this.decimals > 0 ? `.${'#'.repeat(this.decimals)}` : '';
    // With 2 digits, 1 decimal and no negatives this gives "(+)##.#".
    return `${this.canBeNegative ? '(-/+)' : '(+)'}${'#'.repeat(this.numbers)}${decimals}`;
  }
}
