/*
 * Holds the settings for loading planning items and passes them to a visitor, which has to do the
 * loading. The constructor sets only the id and instruction type; the rest keeps its defaults
 * until assigned.
 */
import type { BufferReference } from '../buffers/BufferReference';
import { InstructionType, PlanningLevelType } from '../enumerations/instructionSetFormat';
import type { SearchArgument } from '../values/entryValues';
import { Entry } from './Entry';
import type { EntryVisitor, EntryVisitorAsync } from './EntryVisitor';

/** Loads the planning items that a later `ShowTableContentsEntry` offers. */
export class LoadTableContentsEntry extends Entry {
  planningLevelType: PlanningLevelType = PlanningLevelType.Undefined;
  parentPlanningLevel: PlanningLevelType = PlanningLevelType.Undefined;
  loadFinished = false;
  actionIdBased = 0;
  startActionBased = false;
  endActionBased = false;
  clearBuffer = false;
  /**
   * Undefined until assigned, unlike an empty list, so check it before looping.
   */
  searchArguments?: SearchArgument[];
  resultCountStore?: BufferReference;

  constructor(id: number) {
    // The instruction type is named `LTC`, so a search for the class name will not find it.
    super(InstructionType.LTC, id);
  }

  accept(visitor: EntryVisitor): void {
    visitor.visitLoadTableContentsEntry(this);
  }

  acceptAsync(visitor: EntryVisitorAsync): Promise<void> {
    return visitor.visitLoadTableContentsEntryAsync(this);
  }
}
