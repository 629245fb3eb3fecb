import type { Choice, ChoiceBase, Entry, ScanStateEntry, VariableChoice } from 'questionpath';
import { AlikeEntryVisitor } from '@/instructionset/codec/AlikeEntryVisitor';
import type { RawEntry } from './RawEntryDataFactory';

/** Turns the entry that accepts the visit into plain data. */
export class PrepareEntryForStoreVisitor extends AlikeEntryVisitor {
  rawEntry?: RawEntry;

  override visitEntry(entry: Entry): void {
    this.rawEntry = { ...entry };
  }

  override visitChoice(entry: Choice): void {
    this.visitOptions(entry);
  }

  override visitVariableChoice(entry: VariableChoice): void {
    this.visitOptions(entry);
  }

  override visitScanStateEntry(entry: ScanStateEntry): void {
    this.visitOptions(entry);
  }

  private visitOptions(entry: ChoiceBase): void {
    const choiceDetails = [...entry.choiceDetails.values()].map(({ parent: _, ...detail }) => detail);
    this.rawEntry = { ...entry, choiceDetails };
  }
}
