import type { Choice, ScanStateEntry, VariableChoice } from 'questionpath';
import { IdleEntryVisitor } from '../xml/IdleEntryVisitor';

/** Cares about the entries with options only. */
export abstract class ChoiceVisitor extends IdleEntryVisitor {
  abstract override visitChoice(entry: Choice): void;
  abstract override visitVariableChoice(entry: VariableChoice): void;
  abstract override visitScanStateEntry(entry: ScanStateEntry): void;
}
