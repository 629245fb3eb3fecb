/*
 * Keeps the session id of a picture edit as an answer and leads visitors to the visit of its kind.
 */
import { EntryDataType } from '../enumerations/EntryDataType';
import { EntryData } from './EntryData';
import type { EntryDataVisitor } from './EntryDataVisitor';
import type { EntryDataVisitorAsync } from './EntryDataVisitorAsync';

export class PictureEditData extends EntryData {
  constructor(public documentSessionId: string) {
    super(EntryDataType.EditPicture, false);
  }

  accept(visitor: EntryDataVisitor): void {
    visitor.visitPictureEditData(this);
  }

  acceptAsync(visitor: EntryDataVisitorAsync): Promise<void> {
    return visitor.visitPictureEditDataAsync(this);
  }

  /**
   * Not equal to anything, itself included, even when the session ids match.
   */
  equals(): boolean {
    return false;
  }
}
