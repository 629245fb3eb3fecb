import type {
  AlphaNumericEntry,
  Choice,
  DateTimeEntry,
  DocumentEntry,
  DocumentSessionEntry,
  InputEntry,
  NumericEntry,
  PictureEntry,
  ScanStateEntry,
  SetDocumentEntry,
  SetExtraInfoEntry,
  SetPalletEntry,
  SetPictureEditEntry,
  SetPictureEntry,
  SetProblemEntry,
  SignatureEntry,
  VariableChoice,
} from 'questionpath';
import { IdleEntryVisitor } from '../xml/IdleEntryVisitor';

export type ShowOnPlanningFlags = Pick<
  InputEntry,
  'showOnTrip' | 'showOnPlace' | 'showOnJob' | 'showOnProduct'
>;

/** Knows which flags each kind of entry has in its row; writing and reading them build on it. */
export abstract class EntryFlagsVisitor extends IdleEntryVisitor {
  protected abstract visitAutoSelect(entry: Pick<InputEntry, 'autoSelect'>): void;

  protected abstract visitShowOnPlanning(entry: ShowOnPlanningFlags): void;

  /** All six flags. */
  protected abstract visitInputEntry(entry: InputEntry): void;

  override visitAlphaNumericEntry(entry: AlphaNumericEntry): void {
    this.visitInputEntry(entry);
  }

  override visitNumericEntry(entry: NumericEntry): void {
    this.visitInputEntry(entry);
  }

  override visitDateTimeEntry(entry: DateTimeEntry): void {
    this.visitInputEntry(entry);
  }

  override visitChoice(entry: Choice): void {
    this.visitInputEntry(entry);
  }

  override visitVariableChoice(entry: VariableChoice): void {
    this.visitInputEntry(entry);
  }

  override visitScanStateEntry(entry: ScanStateEntry): void {
    this.visitInputEntry(entry);
  }

  override visitDocumentSessionEntry(entry: DocumentSessionEntry): void {
    this.visitShowOnPlanning(entry);
  }

  override visitSignatureEntry(entry: SignatureEntry): void {
    this.visitShowOnPlanning(entry);
  }

  override visitDocumentEntry(entry: DocumentEntry): void {
    this.visitAutoSelect(entry);
  }

  override visitPictureEntry(entry: PictureEntry): void {
    this.visitAutoSelect(entry);
  }

  override visitSetDocumentEntry(entry: SetDocumentEntry): void {
    this.visitAutoSelect(entry);
  }

  override visitSetExtraInfoEntry(entry: SetExtraInfoEntry): void {
    this.visitAutoSelect(entry);
  }

  override visitSetPalletEntry(entry: SetPalletEntry): void {
    this.visitAutoSelect(entry);
  }

  override visitSetPictureEntry(entry: SetPictureEntry): void {
    this.visitAutoSelect(entry);
  }

  override visitSetPictureEditEntry(entry: SetPictureEditEntry): void {
    this.visitAutoSelect(entry);
  }

  override visitSetProblemEntry(entry: SetProblemEntry): void {
    this.visitAutoSelect(entry);
  }
}
