import { type Entry, InputEntry } from 'questionpath';
import { AlikeEntryVisitor } from './AlikeEntryVisitor';

type AutoSelectFlag = Pick<InputEntry, 'autoSelect'>;

export type ShowOnPlanningFlags = Pick<
  InputEntry,
  'showOnTrip' | 'showOnPlace' | 'showOnJob' | 'showOnProduct'
>;

const hasAutoSelect = (entry: Entry): entry is Entry & AutoSelectFlag => 'autoSelect' in entry;

export const hasShowOnPlanning = (entry: Entry): entry is Entry & ShowOnPlanningFlags =>
  'showOnTrip' in entry;

/** Finds the flags that an entry has in its row; writing and reading them build on it. */
export abstract class EntryFlagsVisitor extends AlikeEntryVisitor {
  protected abstract visitAutoSelect(entry: AutoSelectFlag): void;

  protected abstract visitShowOnPlanning(entry: ShowOnPlanningFlags): void;

  /** Has all six flags. */
  protected abstract visitInputEntry(entry: InputEntry): void;

  override visitEntry(entry: Entry): void {
    if (entry instanceof InputEntry) {
      this.visitInputEntry(entry);
      return;
    }
    if (hasAutoSelect(entry)) this.visitAutoSelect(entry);
    if (hasShowOnPlanning(entry)) this.visitShowOnPlanning(entry);
  }
}
