import type { BufferReference } from '../buffers/BufferReference';
import { InstructionType, type NumericOperationType } from '../enumerations/instructionSetFormat';
import { Entry } from './Entry';
import type { EntryVisitor } from './EntryVisitor';
import type { EntryVisitorAsync } from './EntryVisitorAsync';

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
}
