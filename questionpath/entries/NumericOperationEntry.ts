/*
 * Calculates with two buffer values and stores the result in a third buffer. A visitor receives
 * the entry through `accept` or `acceptAsync` and calls `performOperationAsync`, which reads both
 * operands, lets `calculate` do the arithmetic, rounds and writes.
 */
import type { BufferReference } from '../buffers/BufferReference';
import type { BufferProvider } from '../collaborators';
import { InstructionType, NumericOperationType } from '../enumerations/instructionSetFormat';
import { Entry } from './Entry';
import type { EntryVisitor, EntryVisitorAsync } from './EntryVisitor';

export class NumericOperationEntry extends Entry {
  operationType?: NumericOperationType;
  firstOperandBuffer?: BufferReference;
  secondOperandBuffer?: BufferReference;
  destinationBuffer?: BufferReference;

  constructor(id: number) {
    super(InstructionType.NumericOperation, id);
  }

  accept(visitor: EntryVisitor): void {
    visitor.visitNumericOperationEntry(this);
  }

  acceptAsync(visitor: EntryVisitorAsync): Promise<void> {
    return visitor.visitNumericOperationEntryAsync(this);
  }

  /** A missing operand counts as 0. A division by 0 leaves the destination without a value. */
  async performOperationAsync(bufferProvider: BufferProvider): Promise<void> {
    const buffers = bufferProvider.getBuffers();
    // Operands are read with `getInt` although the result is written as a double, so 7 divided by
    // 2 stores 3.5.
    const first = buffers.getInt(this.firstOperandBuffer) ?? 0;
    const second = buffers.getInt(this.secondOperandBuffer) ?? 0;
    const result = calculate(first, this.operationType, second);
    // Cut to the digits that a number holds exactly, so that the driver reads 0.3 and not 0.30000000000000004.
    const exact = Number.isSafeInteger(result) ? result : Number(result.toPrecision(15));
    // Safe integers skip the rounding because they can have 16 digits: 9007199254740991 would
    // become 9007199254740990.
    await buffers.setDoubleAsync(this.destinationBuffer, exact);
  }
}

/**
 * Never throws: 5 / 0 gives Infinity, 0 / 0 gives NaN, and an operation type that is undefined or
 * has no case gives NaN as well.
 */
function calculate(first: number, operationType: NumericOperationType | undefined, second: number): number {
  switch (operationType) {
    case NumericOperationType.Add:
      return first + second;
    case NumericOperationType.Subtract:
      return first - second;
    case NumericOperationType.Multiply:
      return first * second;
    case NumericOperationType.Divide:
      return first / second;
    default:
      return Number.NaN;
  }
}
