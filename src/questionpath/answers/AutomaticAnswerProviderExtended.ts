import { AutomaticAnswerProviderImpl, type BufferProvider, type TextProvider } from 'questionpath';
import { notBuilt } from '../../core/notBuilt';
import type { AppDispatch } from '../../core/store/AppStore';
import type { PlanningConfigQueries } from '../../planning/data/PlanningConfigQueries';
import type { PlanningQueries } from '../../planning/data/PlanningQueries';
import type { PlanningContextProvider } from '../module/PlanningContextProvider';
import type { QuestionPathFeedbackProvider } from '../module/QuestionPathFeedbackProvider';
import type { TrailerService } from '../TrailerService';

/** Answers what needs no driver from the planning, the configuration and the forms too. */
export class AutomaticAnswerProviderExtended extends AutomaticAnswerProviderImpl {
  protected planningContextProvider?: PlanningContextProvider;

  constructor(
    bufferProvider: BufferProvider,
    textProvider: TextProvider,
    readonly planningProvider: PlanningQueries | undefined,
    readonly planningConfigProvider: PlanningConfigQueries | undefined,
    readonly trailerModule: TrailerService | undefined,
    readonly questionPathFeedbackProvider: QuestionPathFeedbackProvider | undefined,
    readonly dispatch?: AppDispatch,
  ) {
    super(bufferProvider, textProvider);
  }

  setPlanningContextProvider(provider: PlanningContextProvider): void {
    this.planningContextProvider = provider;
  }

  async visitDocumentEntryAsync(): Promise<void> {
    notBuilt('visitDocumentEntryAsync');
  }

  async visitScanNfcEntryAsync(): Promise<void> {
    notBuilt('visitScanNfcEntryAsync');
  }

  async visitSetDocumentEntryAsync(): Promise<void> {
    notBuilt('visitSetDocumentEntryAsync');
  }

  async visitSetExtraInfoEntryAsync(): Promise<void> {
    notBuilt('visitSetExtraInfoEntryAsync');
  }

  async visitSetHyperlinkEntryAsync(): Promise<void> {
    notBuilt('visitSetHyperlinkEntryAsync');
  }

  async visitSetJobEntryAsync(): Promise<void> {
    notBuilt('visitSetJobEntryAsync');
  }

  async visitSetPalletEntryAsync(): Promise<void> {
    notBuilt('visitSetPalletEntryAsync');
  }

  async visitSetPictureEditEntryAsync(): Promise<void> {
    notBuilt('visitSetPictureEditEntryAsync');
  }

  async visitSetPictureEntryAsync(): Promise<void> {
    notBuilt('visitSetPictureEntryAsync');
  }

  async visitSetProblemEntryAsync(): Promise<void> {
    notBuilt('visitSetProblemEntryAsync');
  }

  async visitSetProductEntryAsync(): Promise<void> {
    notBuilt('visitSetProductEntryAsync');
  }

  async visitSetScanEntryAsync(): Promise<void> {
    notBuilt('visitSetScanEntryAsync');
  }

  async visitSetShareEntryAsync(): Promise<void> {
    notBuilt('visitSetShareEntryAsync');
  }

  async visitSetSignatureEntryAsync(): Promise<void> {
    notBuilt('visitSetSignatureEntryAsync');
  }

  async visitShowTableContentsEntryAsync(): Promise<void> {
    notBuilt('visitShowTableContentsEntryAsync');
  }

  async visitTrailerSelectEntryAsync(): Promise<void> {
    notBuilt('visitTrailerSelectEntryAsync');
  }
}
