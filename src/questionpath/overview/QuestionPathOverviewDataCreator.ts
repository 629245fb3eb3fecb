import type { Translate } from 'component-kit/i18n/TranslateContext';
import {
  allItems,
  type ChoiceBase,
  type DocumentData,
  type DoubleNumericData,
  type EntryDataVisitor,
  type ExtraInfoData,
  type FormattedTextData,
  type FormattedTextPart,
  type IntNumericData,
  type NfcScanData,
  NfcScanType,
  type PalletData,
  type ProblemData,
  type QuestionPathFeedback,
  type ScanData,
  type ScanNfcEntry,
  type SelectedChoice,
  type SelectedJob,
  type SelectedProduct,
  type SetPictureData,
  type SignatureData,
  type StcData,
  type StringData,
  type TrailerSelection,
  VariableChoiceDetail,
} from 'questionpath';
import { QuestionPathModule } from '../module/QuestionPathModule';
import { serverText } from '../serverText';
import { getHiddenText } from './getHiddenText';
import { Rating } from './Rating';

/** The texts of one answer in a row of the overview. */
class QuestionPathOverviewData {
  constructor(
    public titleText: string | undefined,
    public bodyText: string,
    public comment: string,
    public feedbackId: number,
    public showEditButton: boolean,
    public nfcScanType?: NfcScanType,
  ) {}
}

const signatureTexts = 'planningPage.workflow.setSignaturePage.signatureOverview.';

/** Sums an answer up for the overview. Gives nothing for answers that do not concern the driver. */
export class QuestionPathOverviewDataCreator implements EntryDataVisitor {
  private translate: Translate = (_key, text) => text;
  private feedback!: QuestionPathFeedback;
  private result?: QuestionPathOverviewData;

  create(translate: Translate, feedback: QuestionPathFeedback): QuestionPathOverviewData | undefined {
    this.translate = translate;
    this.feedback = feedback;
    this.result = undefined;
    feedback.entryData?.accept(this);
    return this.result;
  }

  visitCancelCurrentQuestionPath(): void {}
  visitHiddenStringData(): void {}
  visitJumpData(): void {}
  visitPictureEditData(): void {}

  visitEmptyData(): void {
    this.show();
  }

  visitLinkClickedData(): void {
    this.show();
  }

  visitStringData({ data }: StringData): void {
    this.show(data ?? '');
  }

  visitIntNumericData({ data }: IntNumericData): void {
    this.show(String(data));
  }

  visitDoubleNumericData({ data }: DoubleNumericData): void {
    const text = String(data);
    this.show(text.includes('.') ? text : `${text}.000`);
  }

  visitFormattedTextData({ titleParts, bodyParts }: FormattedTextData): void {
    this.show(joinParts(bodyParts), '', joinParts(titleParts));
  }

  visitSelectedChoice({ index }: SelectedChoice): void {
    const { choiceDetails } = this.feedback.entry as ChoiceBase;
    const detail = [...choiceDetails.values()].find((choice) => choice.index === index);
    if (!detail) return;
    const reference = detail instanceof VariableChoiceDetail ? detail.displayFromStorageString : undefined;
    const value = reference && QuestionPathModule.getBufferProvider()?.getBuffers().getString(reference);
    this.show(value || (serverText(detail.textId) ?? ''));
  }

  visitTrailerSelection({ selectedTrailer }: TrailerSelection): void {
    this.show(selectedTrailer);
  }

  visitSelectedJob({ jobName, comment }: SelectedJob): void {
    this.show(jobName, comment);
  }

  visitSelectedProduct({ productName, comment }: SelectedProduct): void {
    this.show(productName, comment);
  }

  visitStcData({ displayText }: StcData): void {
    this.show(displayText);
  }

  visitDocumentData({ amountOfPagesScanned, selectedDocType, comment }: DocumentData): void {
    const isChosen = (this.feedback.entry as { singleItemId?: number }).singleItemId === allItems;
    const type = isChosen && selectedDocType ? `${selectedDocType} • ` : '';
    const pages =
      amountOfPagesScanned > 1
        ? this.translate('questionPath.overview.totalPages', 'pages.')
        : this.translate('questionPath.overview.singlePages', 'page.');
    this.show(`${type}${amountOfPagesScanned} ${pages}`, comment);
  }

  visitPictureData(data: SetPictureData): void {
    const pictures = this.translate('questionPath.overview.totalPictures', 'picture(s)');
    this.show(`${data.getAmountOfPicturesTaken()} ${pictures}`, data.comment);
  }

  visitExtraInfoData({ extraInfoItems, isSingleItem }: ExtraInfoData): void {
    this.show(joinItems(extraInfoItems, isSingleItem));
  }

  visitProblemData({ problemItems, isSingleItem }: ProblemData): void {
    this.show(joinItems(problemItems, isSingleItem));
  }

  visitPalletData({ amountLoaded, amountUnloaded }: PalletData): void {
    const loaded = this.translate('QuestionPathOverviewDataCreator.Loaded', 'Loaded');
    const unloaded = this.translate('QuestionPathOverviewDataCreator.Unloaded', 'Unloaded');
    this.show(`${loaded}: ${amountLoaded} - ${unloaded}: ${amountUnloaded}`);
  }

  visitScanData({ scannedCount, notScannedCount, newScannedCount }: ScanData): void {
    const done = this.translate('questionPath.category.categoryChip.done', 'Done');
    const added = this.translate('questionPath.category.categoryChip.added', 'Added');
    this.show(`${done} ${scannedCount}/${scannedCount + notScannedCount} • ${added} ${newScannedCount}`);
  }

  visitNfcScanData({ scanData, scanCount }: NfcScanData): void {
    const { scanType } = this.feedback.entry as ScanNfcEntry;
    const firstTag = scanData?.split('-')[0] ?? '';
    let body = '';
    if (scanCount > 1 && scanType === NfcScanType.MultipleScans) {
      body = `${this.translate('questionPath.nfcEntry.nfcTagOverview', 'NFC tag(s) ')} ${scanCount}`;
    } else if (scanCount > 0) {
      body = scanType === NfcScanType.SingleScanVisible ? firstTag : getHiddenText(firstTag, 4, 0, 3);
    }
    this.show(body);
    if (this.result) this.result.nfcScanType = scanType;
  }

  visitSignatureData(data: SignatureData): void {
    const text = (key: string, english: string) => this.translate(`${signatureTexts}${key}`, english);
    const ratings: Readonly<Record<number, () => string>> = {
      [Rating.Good]: () => text('good', ' . Good'),
      [Rating.Neutral]: () => text('average', ' . Average'),
      [Rating.Bad]: () => text('bad', ' . Bad'),
    };
    this.show(
      [
        // In the answer this flag is true for a customer who was absent, whatever its name says.
        data.customerPresence
          ? text('customerAbsent', 'Customer absent')
          : text('customerPresent', 'Customer present'),
        data.customerName ? ` . ${data.customerName}` : '',
        data.customerEmail ? ` . ${data.customerEmail}` : '',
        data.signed ? text('signatureAdded', ' . Signature added') : '',
        ratings[data.customerRating]?.() ?? '',
      ].join(''),
    );
  }

  private show(body = '', comment = '', title = serverText(this.feedback.entry.textId)): void {
    this.result = new QuestionPathOverviewData(title, body, comment, this.feedback.feedbackId, true);
  }
}

function joinParts(parts: readonly FormattedTextPart[]): string {
  return [...parts]
    .sort((a, b) => a.order - b.order)
    .map(({ text, newLineAfter }) => (newLineAfter ? `${text}\n` : text))
    .join('');
}

function joinItems(items: readonly (string | undefined)[] | undefined, isSingleItem: boolean): string {
  return (isSingleItem ? items?.[0] : items?.join(' . ')) ?? '';
}
