import { Entry } from './Entry';
import type { EntryVisitor, EntryVisitorAsync } from './EntryVisitor';

/** Stands for the kinds of instruction that this app knows and passes over. */
export class UnsupportedEntry extends Entry {
  accept(visitor: EntryVisitor): void {
    visitor.visitUnsupportedEntry(this);
  }

  acceptAsync(visitor: EntryVisitorAsync): Promise<void> {
    return visitor.visitUnsupportedEntryAsync(this);
  }
}
