import { EntryDataType } from '../enumerations/EntryDataType';
import { EntryData } from './EntryData';
import type { EntryDataVisitor } from './EntryDataVisitor';
import type { EntryDataVisitorAsync } from './EntryDataVisitorAsync';

/** The outcome of a comparison: true goes on at the true instruction of the entry. */
export class JumpData extends EntryData {
  constructor(public jumpPath: boolean) {
    super(EntryDataType.JumpData, true);
  }

  accept(visitor: EntryDataVisitor): void {
    visitor.visitJumpData(this);
  }

  acceptAsync(visitor: EntryDataVisitorAsync): Promise<void> {
    return visitor.visitJumpDataAsync(this);
  }

  equals(other: EntryData | undefined): boolean {
    const answer = other as Partial<JumpData> | undefined;
    return answer !== undefined && this.jumpPath === answer.jumpPath;
  }
}
