import {
  type AlphaNumericEntry,
  type Choice,
  type DateTimeEntry,
  type DocumentEntry,
  type DocumentSessionEntry,
  IdleEntryVisitor,
  type InputEntry,
  type NumericEntry,
  type PictureEntry,
  type ScanStateEntry,
  type SetDocumentEntry,
  type SetExtraInfoEntry,
  type SetPalletEntry,
  type SetPictureEditEntry,
  type SetPictureEntry,
  type SetProblemEntry,
  type SignatureEntry,
  type VariableChoice,
} from 'questionpath';

export type ShowOnPlanningFlags = Pick<
  InputEntry,
  'showOnTrip' | 'showOnPlace' | 'showOnJob' | 'showOnProduct'
>;

/** Knows which flags each kind of entry has in its row; writing and reading them build on it. */
export abstract class EntryFlagsVisitor extends IdleEntryVisitor {
  protected abstract visitAutoSelect(entry: Pick<InputEntry, 'autoSelect'>): void;

  protected abstract visitShowOnPlanning(entry: ShowOnPlanningFlags): void;

  /** Has all six flags. */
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
