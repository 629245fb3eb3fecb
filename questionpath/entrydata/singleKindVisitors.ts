/*
 * Gives visitors of answers a base whose visit methods all resolve without doing anything, and
 * derives abstract classes from it that oblige a subclass to handle the kinds it is about. An
 * answer picks the method for its own kind, as StcData does in acceptAsync, so a visitor that
 * meets a kind it does not handle finishes quietly instead of failing. The returned promise is
 * what tells the caller that a visit is over. None of the classes keeps state.
 */
import type { CancelCurrentQuestionPath } from './CancelCurrentQuestionPath';
import type { DocumentData } from './DocumentData';
import type { DoubleNumericData } from './DoubleNumericData';
import type { EmptyData } from './EmptyData';
import type { EntryDataVisitorAsync } from './EntryDataVisitorAsync';
import type { ExtraInfoData } from './ExtraInfoData';
import type { FormattedTextData } from './FormattedTextData';
import type { HiddenStringData } from './HiddenStringData';
import type { IntNumericData } from './IntNumericData';
import type { JumpData } from './JumpData';
import type { LinkClickedData } from './LinkClickedData';
import type { NfcScanData } from './NfcScanData';
import type { PalletData } from './PalletData';
import type { PictureEditData } from './PictureEditData';
import type { ProblemData } from './ProblemData';
import type { ScanData } from './ScanData';
import type { SelectedChoice } from './SelectedChoice';
import type { SelectedJob } from './SelectedJob';
import type { SelectedProduct } from './SelectedProduct';
import type { SetPictureData } from './SetPictureData';
import type { SignatureData } from './SignatureData';
import type { StcData } from './StcData';
import type { StringData } from './StringData';
import type { TrailerSelection } from './TrailerSelection';

/** Lets every answer pass; a subclass names the kinds that it acts on. */
export abstract class SingleKindVisitor implements EntryDataVisitorAsync {
  /**
   * Being async, an empty body still returns a resolved promise, so a caller can await the visit
   * whether or not the kind is handled.
   */
  async visitEmptyDataAsync(_data: EmptyData): Promise<void> {}

  async visitFormattedTextDataAsync(_data: FormattedTextData): Promise<void> {}

  async visitJumpDataAsync(_data: JumpData): Promise<void> {}

  async visitIntNumericDataAsync(_data: IntNumericData): Promise<void> {}

  async visitDoubleNumericDataAsync(_data: DoubleNumericData): Promise<void> {}

  async visitSelectedChoiceAsync(_data: SelectedChoice): Promise<void> {}

  async visitStringDataAsync(_data: StringData): Promise<void> {}

  async visitTrailerSelectionAsync(_data: TrailerSelection): Promise<void> {}

  async visitHiddenStringDataAsync(_data: HiddenStringData): Promise<void> {}

  async visitSelectedJobAsync(_data: SelectedJob): Promise<void> {}

  async visitSelectedProductAsync(_data: SelectedProduct): Promise<void> {}

  async visitSignatureDataAsync(_data: SignatureData): Promise<void> {}

  /**
   * Receives SetPictureData, a separate kind from the PictureEditData further down: overriding one
   * of the two leaves the other ignored.
   */
  async visitPictureDataAsync(_data: SetPictureData): Promise<void> {}

  async visitExtraInfoDataAsync(_data: ExtraInfoData): Promise<void> {}

  async visitProblemDataAsync(_data: ProblemData): Promise<void> {}

  async visitDocumentDataAsync(_data: DocumentData): Promise<void> {}

  async visitPalletDataAsync(_data: PalletData): Promise<void> {}

  async visitScanDataAsync(_data: ScanData): Promise<void> {}

  async visitLinkClickedDataAsync(_data: LinkClickedData): Promise<void> {}

  /**
   * StcData.acceptAsync ends here unless a subclass overrides it, and the picked item is then
   * dropped without an error.
   */
  async visitStcDataAsync(_data: StcData): Promise<void> {}

  async visitCancelCurrentQuestionPathAsync(_data: CancelCurrentQuestionPath): Promise<void> {}

  async visitNfcScanDataAsync(_data: NfcScanData): Promise<void> {}

  async visitPictureEditDataAsync(_data: PictureEditData): Promise<void> {}
}

/**
 * The abstract override takes the inherited empty body away again, so a concrete subclass that
 * leaves the method out does not compile.
 */
export abstract class HiddenStringDataVisitor extends SingleKindVisitor {
  abstract override visitHiddenStringDataAsync(data: HiddenStringData): Promise<void>;
}

export abstract class NfcScanDataVisitor extends SingleKindVisitor {
  abstract override visitNfcScanDataAsync(data: NfcScanData): Promise<void>;
}

/**
 * A subclass has to deal with three kinds, because whole numbers, doubles and empty answers each
 * arrive through a method of their own.
 */
export abstract class NumericDataVisitor extends SingleKindVisitor {
  abstract override visitIntNumericDataAsync(data: IntNumericData): Promise<void>;

  abstract override visitDoubleNumericDataAsync(data: DoubleNumericData): Promise<void>;

  /**
   * With the inherited body an empty answer would pass unnoticed; here the subclass must decide
   * what it means.
   */
  abstract override visitEmptyDataAsync(data: EmptyData): Promise<void>;
}

export abstract class PictureEditDataVisitor extends SingleKindVisitor {
  abstract override visitPictureEditDataAsync(data: PictureEditData): Promise<void>;
}

export abstract class SelectedChoiceVisitor extends SingleKindVisitor {
  abstract override visitSelectedChoiceAsync(data: SelectedChoice): Promise<void>;
}

export abstract class SetDocumentDataVisitor extends SingleKindVisitor {
  abstract override visitDocumentDataAsync(data: DocumentData): Promise<void>;
}

/**
 * HiddenStringData does not arrive here; it has its own method, which stays empty unless
 * overridden as well.
 */
export abstract class StringUserInputVisitor extends SingleKindVisitor {
  abstract override visitStringDataAsync(data: StringData): Promise<void>;
}

export abstract class TrailerSelectionVisitor extends SingleKindVisitor {
  abstract override visitTrailerSelectionAsync(data: TrailerSelection): Promise<void>;
}
