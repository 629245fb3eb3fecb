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

/** Calls a visit for each group of flags that the row of an entry has. The base of writing and reading them. */
export abstract class EntryFlagsVisitor extends AlikeEntryVisitor {
  protected abstract visitAutoSelect(entry: AutoSelectFlag): void;

  protected abstract visitShowOnPlanning(entry: ShowOnPlanningFlags): void;

  /** For an entry with all six flags. */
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
