/*
 * Keeps the result of a document scan as an answer: page count, comment, session and chosen
 * document type. Visitors receive it through the accept methods, and `equals` compares it with
 * another answer by content.
 */
import { EntryDataType } from '../enumerations/EntryDataType';
import { EntryData } from './EntryData';
import type { EntryDataVisitor } from './EntryDataVisitor';
import type { EntryDataVisitorAsync } from './EntryDataVisitorAsync';

export class DocumentData extends EntryData {
  constructor(
    public amountOfPagesScanned: number,
    public comment: string,
    public documentSessionId: string,
    public selectedDocTypeIndex: number,
    public selectedDocType: string,
  ) {
    super(EntryDataType.Document, false);
  }

  accept(visitor: EntryDataVisitor): void {
    visitor.visitDocumentData(this);
  }

  acceptAsync(visitor: EntryDataVisitorAsync): Promise<void> {
    return visitor.visitDocumentDataAsync(this);
  }

  equals(other: EntryData | undefined): boolean {
    // The cast checks nothing at run time. An answer of another kind lacks these fields, so the
    // comparisons below turn out false.
    const answer = other as Partial<DocumentData> | undefined;
    // All five fields must match, so the same pages scanned in another session count as a
    // different answer.
    return (
      answer !== undefined &&
      this.amountOfPagesScanned === answer.amountOfPagesScanned &&
      this.comment === answer.comment &&
      this.documentSessionId === answer.documentSessionId &&
      this.selectedDocTypeIndex === answer.selectedDocTypeIndex &&
      this.selectedDocType === answer.selectedDocType
    );
  }
}
