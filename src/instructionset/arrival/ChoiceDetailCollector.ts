import {
  type Choice,
  type ChoiceBase,
  type ChoiceDetailBase,
  IdleEntryVisitor,
  type ScanStateEntry,
  type VariableChoice,
} from 'questionpath';

/** Looks only at entries that have options. */
abstract class ChoiceVisitor extends IdleEntryVisitor {
  abstract override visitChoice(entry: Choice): void;
  abstract override visitVariableChoice(entry: VariableChoice): void;
  abstract override visitScanStateEntry(entry: ScanStateEntry): void;
}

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
