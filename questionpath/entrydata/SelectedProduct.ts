/*
 * Keeps a chosen product with its name and comment as an answer, and passes itself to the visit of
 * its kind.
 */
import { EntryDataType } from '../enumerations/EntryDataType';
import { EntryData } from './EntryData';
import type { EntryDataVisitor } from './EntryDataVisitor';
import type { EntryDataVisitorAsync } from './EntryDataVisitorAsync';

export class SelectedProduct extends EntryData {
  constructor(
    public productId: number,
    public productName: string,
    public comment: string,
  ) {
    super(EntryDataType.SelectedProduct, false);
  }

  accept(visitor: EntryDataVisitor): void {
    visitor.visitSelectedProduct(this);
  }

  acceptAsync(visitor: EntryDataVisitorAsync): Promise<void> {
    return visitor.visitSelectedProductAsync(this);
  }

  /**
   * Compares ids alone, so a changed name or comment goes unnoticed here. Products 7 and 8 differ
   * even when both texts are empty.
   */
  equals(other: EntryData | undefined): boolean {
    const answer = other as Partial<SelectedProduct> | undefined;
    return answer !== undefined && this.productId === answer.productId;
  }
}
