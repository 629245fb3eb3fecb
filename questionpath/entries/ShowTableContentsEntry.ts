/*
 * Holds the settings of one table-of-contents instruction: what to load, where to go on, which
 * buffer to use and a set of switches. It runs nothing itself; both accept methods hand it to a
 * visitor.
 */
import type { BufferReference } from '../buffers/BufferReference';
import { InstructionType } from '../enumerations/instructionSetFormat';
import type { StcOther } from '../values/entryValues';
import type { InstructionReference } from '../values/InstructionReference';
import { Entry } from './Entry';
import type { EntryVisitor, EntryVisitorAsync } from './EntryVisitor';

export class ShowTableContentsEntry extends Entry {
  /** The recorded answer of an entry that opens a landing page. */
  static readonly PlyxEntryValue = '||~||';

  /**
   * Undefined until assigned, which is distinct from an empty list.
   */
  loadTableContentReferences?: number[];
  onSelect?: InstructionReference;
  onDescription?: InstructionReference;
  onOther?: StcOther;
  buffer?: BufferReference;
  /**
   * This switch and the four below are off unless set after construction.
   */
  checkOffTemporary = false;
  showCheckedOff = false;
  startRecord = false;
  displayOther = false;
  checkMaxTime = false;

  constructor(id: number) {
    super(InstructionType.STC, id);
  }

  accept(visitor: EntryVisitor): void {
    visitor.visitShowTableContentsEntry(this);
  }

  acceptAsync(visitor: EntryVisitorAsync): Promise<void> {
    return visitor.visitShowTableContentsEntryAsync(this);
  }
}
