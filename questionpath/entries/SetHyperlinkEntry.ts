/*
 * Holds the settings for choosing a hyperlink and passes itself to a visitor. Unlike
 * `SetDocumentEntry` it has a select method, `Optional` by default, in place of an auto-select
 * flag, and no source buffer.
 */
import { SelectMethodType } from '../enumerations/entryOptions';
import { InstructionType } from '../enumerations/instructionSetFormat';
import type { EntryVisitor, EntryVisitorAsync } from './EntryVisitor';
import { LandingPageLinkEntry } from './LandingPageLinkEntry';

export class SetHyperlinkEntry extends LandingPageLinkEntry {
  singleItemId = -1;
  selectMethod: SelectMethodType = SelectMethodType.Optional;

  constructor(id: number) {
    super(InstructionType.SetHyperlink, id);
  }

  accept(visitor: EntryVisitor): void {
    visitor.visitSetHyperlinkEntry(this);
  }

  acceptAsync(visitor: EntryVisitorAsync): Promise<void> {
    return visitor.visitSetHyperlinkEntryAsync(this);
  }
}
