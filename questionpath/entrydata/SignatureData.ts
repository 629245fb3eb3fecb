import { EntryDataType } from '../enumerations/EntryDataType';
import { EntryData } from './EntryData';
import type { EntryDataVisitor } from './EntryDataVisitor';
import type { EntryDataVisitorAsync } from './EntryDataVisitorAsync';

/**
 * `customerPresence` is true when the customer was absent. Its name says the opposite, but saved answers and reports
 * have it so.
 */
export class SignatureData extends EntryData {
  constructor(
    public customerName: string,
    public customerRating: number,
    public signed: boolean,
    public signatureImageFile: string,
    public customerEmail: string,
    public customerPresence: boolean,
    public customerCommentText: string,
  ) {
    super(EntryDataType.Signature, false);
  }

  accept(visitor: EntryDataVisitor): void {
    visitor.visitSignatureData(this);
  }

  acceptAsync(visitor: EntryDataVisitorAsync): Promise<void> {
    return visitor.visitSignatureDataAsync(this);
  }

  equals(): boolean {
    return false;
  }
}
