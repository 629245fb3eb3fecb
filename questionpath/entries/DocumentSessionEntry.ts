/*
 * Combines a landing-page link with the settings of a document session: how to select, at which
 * planning level, and where to show it. The entry only stores these choices and leaves their
 * effect to the visitor.
 */
import { SelectMethodType } from '../enumerations/entryOptions';
import { InstructionType, PlanningLevelType } from '../enumerations/instructionSetFormat';
import { ReportType } from '../enumerations/ReportType';
import type { InstructionReference } from '../values/InstructionReference';
import type { EntryVisitor, EntryVisitorAsync } from './EntryVisitor';
import { LandingPageLinkEntry } from './LandingPageLinkEntry';

/** A landing-page form for scanned documents or, without a report type, for pictures. */
export class DocumentSessionEntry extends LandingPageLinkEntry {
  reportType: ReportType = ReportType.Unassigned;
  selectMethod: SelectMethodType = SelectMethodType.Optional;
  planningLevel: PlanningLevelType = PlanningLevelType.Undefined;
  instructionReference?: InstructionReference;
  /**
   * The four flags are independent and start as false, so an entry that has not been filled asks
   * to be shown nowhere.
   */
  showOnTrip = false;
  showOnPlace = false;
  showOnJob = false;
  showOnProduct = false;

  constructor(id: number) {
    super(InstructionType.DocumentSession, id);
  }

  accept(visitor: EntryVisitor): void {
    visitor.visitDocumentSessionEntry(this);
  }

  acceptAsync(visitor: EntryVisitorAsync): Promise<void> {
    return visitor.visitDocumentSessionEntryAsync(this);
  }
}
