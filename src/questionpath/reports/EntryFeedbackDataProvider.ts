import type {
  CancelCurrentQuestionPath,
  DocumentData,
  DoubleNumericData,
  EmptyData,
  EntryData,
  EntryDataVisitor,
  ExtraInfoData,
  FormattedTextData,
  HiddenStringData,
  IntNumericData,
  JumpData,
  LinkClickedData,
  NfcScanData,
  PalletData,
  PictureEditData,
  ProblemData,
  ScanData,
  SelectedChoice,
  SelectedJob,
  SelectedProduct,
  SetPictureData,
  SignatureData,
  StcData,
  StringData,
  TrailerSelection,
} from 'questionpath';
import { GlobalConstants } from '../answers/GlobalConstants';

/**
 * Turns an answer into the one text that its report has room for. Gives no text for answers that have a report of their
 * own.
 */
export class EntryFeedbackDataProvider implements EntryDataVisitor {
  private value?: string;

  getData(data: EntryData | undefined): string {
    this.value = undefined;
    data?.accept(this);
    return this.value ?? GlobalConstants.EmptyString;
  }

  visitCancelCurrentQuestionPath(_data: CancelCurrentQuestionPath): void {}

  visitDocumentData(_data: DocumentData): void {}

  visitDoubleNumericData({ data }: DoubleNumericData): void {
    this.value = data?.toString();
  }

  visitEmptyData(_data: EmptyData): void {}

  visitExtraInfoData(_data: ExtraInfoData): void {}

  visitFormattedTextData(_data: FormattedTextData): void {
    this.value = '1';
  }

  visitHiddenStringData({ data }: HiddenStringData): void {
    this.value = data;
  }

  visitIntNumericData({ data }: IntNumericData): void {
    this.value = data?.toString();
  }

  visitJumpData({ jumpPath }: JumpData): void {
    this.value = jumpPath ? '0' : '1';
  }

  visitLinkClickedData(_data: LinkClickedData): void {}

  visitNfcScanData({ scanData }: NfcScanData): void {
    this.value = scanData;
  }

  visitPalletData(_data: PalletData): void {}

  visitPictureData(_data: SetPictureData): void {}

  visitPictureEditData(_data: PictureEditData): void {}

  visitProblemData(_data: ProblemData): void {}

  visitScanData(_data: ScanData): void {}

  visitSelectedChoice({ index }: SelectedChoice): void {
    this.value = index?.toString();
  }

  visitSelectedJob(_data: SelectedJob): void {}

  visitSelectedProduct(_data: SelectedProduct): void {}

  visitSignatureData(_data: SignatureData): void {}

  visitStcData(_data: StcData): void {
    this.value = GlobalConstants.StcEntryValue;
  }

  visitStringData({ data }: StringData): void {
    this.value = data;
  }

  visitTrailerSelection({ selectedTrailer }: TrailerSelection): void {
    this.value = selectedTrailer;
  }
}
