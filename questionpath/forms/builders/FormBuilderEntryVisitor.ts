import type { QuestionPathProvider } from '../../collaborators';
import type { Choice } from '../../entries/Choice';
import type { DocumentSessionEntry } from '../../entries/DocumentSessionEntry';
import type { Entry } from '../../entries/Entry';
import { IdleEntryVisitorAsync } from '../../entries/EntryVisitor';
import type { ScanStateEntry } from '../../entries/ScanStateEntry';
import type { ShowTableContentsEntry } from '../../entries/ShowTableContentsEntry';
import type { SignatureEntry } from '../../entries/SignatureEntry';
import { ReportType } from '../../enumerations/ReportType';
import type { QuestionPathForm } from '../QuestionPathForm';
import { DocumentScanFormBuilder } from './DocumentScanFormBuilder';
import { ExtraInfoFormBuilder } from './ExtraInfoFormBuilder';
import { PalletInfoFormBuilder } from './PalletInfoFormBuilder';
import { PictureFormBuilder } from './PictureFormBuilder';
import { ProblemFormBuilder } from './ProblemFormBuilder';
import { ProductScanFormBuilder } from './ProductScanFormBuilder';
import { SignatureFormBuilder } from './SignatureFormBuilder';

/** Makes the form that an entry of a landing page stands for, one entry at a time. */
export class FormBuilderEntryVisitor extends IdleEntryVisitorAsync {
  readonly anomalyFormBuilder: ProblemFormBuilder;
  readonly extraInfoFormBuilder: ExtraInfoFormBuilder;
  readonly palletInfoFormBuilder: PalletInfoFormBuilder;
  readonly documentScanFormBuilder: DocumentScanFormBuilder;
  readonly pictureFormBuilder: PictureFormBuilder;
  readonly signatureFormBuilder: SignatureFormBuilder;
  readonly productScanFormBuilder: ProductScanFormBuilder;
  private stc!: ShowTableContentsEntry;
  private form?: QuestionPathForm;

  constructor(questionPathProvider: QuestionPathProvider) {
    super();
    this.anomalyFormBuilder = new ProblemFormBuilder(questionPathProvider);
    this.extraInfoFormBuilder = new ExtraInfoFormBuilder(questionPathProvider);
    this.palletInfoFormBuilder = new PalletInfoFormBuilder(questionPathProvider);
    this.documentScanFormBuilder = new DocumentScanFormBuilder(questionPathProvider);
    this.pictureFormBuilder = new PictureFormBuilder(questionPathProvider);
    this.signatureFormBuilder = new SignatureFormBuilder(questionPathProvider);
    this.productScanFormBuilder = new ProductScanFormBuilder(questionPathProvider);
  }

  async buildFormAsync(stc: ShowTableContentsEntry, entry: Entry): Promise<QuestionPathForm | undefined> {
    this.form = undefined;
    this.stc = stc;
    await entry.acceptAsync(this);
    return this.form;
  }

  override async visitChoiceAsync(entry: Choice): Promise<void> {
    switch (entry.reportType) {
      case ReportType.Anomaly:
        this.form = await this.anomalyFormBuilder.buildAsync(this.stc, entry);
        break;
      case ReportType.ExtraInfo:
        this.form = await this.extraInfoFormBuilder.buildAsync(this.stc, entry);
        break;
      case ReportType.Pallet:
        this.form = await this.palletInfoFormBuilder.buildAsync(this.stc, entry);
        break;
    }
  }

  override async visitDocumentSessionEntryAsync(entry: DocumentSessionEntry): Promise<void> {
    const builder =
      entry.reportType === ReportType.Unassigned ? this.pictureFormBuilder : this.documentScanFormBuilder;
    this.form = await builder.buildAsync(this.stc, entry);
  }

  override async visitScanStateEntryAsync(entry: ScanStateEntry): Promise<void> {
    this.form = await this.productScanFormBuilder.buildAsync(this.stc, entry);
  }

  override async visitSignatureEntryAsync(entry: SignatureEntry): Promise<void> {
    this.form = await this.signatureFormBuilder.buildAsync(this.stc, entry);
  }
}
