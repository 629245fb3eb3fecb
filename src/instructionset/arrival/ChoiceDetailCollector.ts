import type { Choice, ChoiceBase, ChoiceDetailBase, ScanStateEntry, VariableChoice } from 'questionpath';
import { ChoiceVisitor } from './ChoiceVisitor';

/** Adds the options of the visited entry to a list. */
export class ChoiceDetailCollector extends ChoiceVisitor {
  constructor(private readonly choiceDetails: ChoiceDetailBase[]) {
    super();
  }

  visitChoice(entry: Choice): void {
    this.collect(entry);
  }

  visitVariableChoice(entry: VariableChoice): void {
    this.collect(entry);
  }

  visitScanStateEntry(entry: ScanStateEntry): void {
    this.collect(entry);
  }

  private collect(entry: ChoiceBase): void {
    this.choiceDetails.push(...entry.choiceDetails.values());
  }
}
