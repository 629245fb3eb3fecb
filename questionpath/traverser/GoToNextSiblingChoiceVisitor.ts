import type { AutomaticAnswerProvider } from '../collaborators/AutomaticAnswerProvider';
import type { PlanningDataProvider } from '../collaborators/PlanningDataProvider';
import type { AddStringEntry } from '../entries/AddStringEntry';
import type { AlphaNumericEntry } from '../entries/AlphaNumericEntry';
import type { Choice } from '../entries/Choice';
import type { CompareAndJumpEntry } from '../entries/CompareAndJumpEntry';
import type { ConvertEntry } from '../entries/ConvertEntry';
import type { CopyBufferToPlanningEntry } from '../entries/CopyBufferToPlanningEntry';
import type { CopyNumberEntry } from '../entries/CopyNumberEntry';
import type { CopyPlanningToBufferEntry } from '../entries/CopyPlanningToBufferEntry';
import type { CopyStringEntry } from '../entries/CopyStringEntry';
import type { CopyStringVarEntry } from '../entries/CopyStringVarEntry';
import type { CopySystemToBufferEntry } from '../entries/CopySystemToBufferEntry';
import type { DateTimeEntry } from '../entries/DateTimeEntry';
import type { DecrementAndJumpEntry } from '../entries/DecrementAndJumpEntry';
import type { DocumentEntry } from '../entries/DocumentEntry';
import type { DocumentSessionEntry } from '../entries/DocumentSessionEntry';
import type { Entry } from '../entries/Entry';
import type { EntryVisitorAsync } from '../entries/EntryVisitorAsync';
import type { FinishPlanningEntry } from '../entries/FinishPlanningEntry';
import type { InfoMessageEntry } from '../entries/InfoMessageEntry';
import type { LoadTableContentsEntry } from '../entries/LoadTableContentsEntry';
import type { NumericEntry } from '../entries/NumericEntry';
import type { NumericOperationEntry } from '../entries/NumericOperationEntry';
import type { PictureEntry } from '../entries/PictureEntry';
import type { ScanNfcEntry } from '../entries/ScanNfcEntry';
import type { ScanStateEntry } from '../entries/ScanStateEntry';
import type { SendTextMessageEntry } from '../entries/SendTextMessageEntry';
import type { SetDocumentEntry } from '../entries/SetDocumentEntry';
import type { SetExtraInfoEntry } from '../entries/SetExtraInfoEntry';
import type { SetHyperlinkEntry } from '../entries/SetHyperlinkEntry';
import type { SetJobEntry } from '../entries/SetJobEntry';
import type { SetNextQuestionPathEntry } from '../entries/SetNextQuestionPathEntry';
import type { SetNextViewEntry } from '../entries/SetNextViewEntry';
import type { SetNumberEntry } from '../entries/SetNumberEntry';
import type { SetPalletEntry } from '../entries/SetPalletEntry';
import type { SetPictureEditEntry } from '../entries/SetPictureEditEntry';
import type { SetPictureEntry } from '../entries/SetPictureEntry';
import type { SetProblemEntry } from '../entries/SetProblemEntry';
import type { SetProductEntry } from '../entries/SetProductEntry';
import type { SetScanEntry } from '../entries/SetScanEntry';
import type { SetShareEntry } from '../entries/SetShareEntry';
import type { SetSignatureEntry } from '../entries/SetSignatureEntry';
import type { SetStringEntry } from '../entries/SetStringEntry';
import type { ShowTableContentsEntry } from '../entries/ShowTableContentsEntry';
import type { SignatureEntry } from '../entries/SignatureEntry';
import type { StringLengthEntry } from '../entries/StringLengthEntry';
import type { TrailerConnectEntry } from '../entries/TrailerConnectEntry';
import type { TrailerDisconnectEntry } from '../entries/TrailerDisconnectEntry';
import type { TrailerSelectEntry } from '../entries/TrailerSelectEntry';
import type { UnsupportedEntry } from '../entries/UnsupportedEntry';
import type { VariableChoice } from '../entries/VariableChoice';
import { EntryDataType } from '../enumerations/EntryDataType';
import { PlanningLevelType } from '../enumerations/instructionSetFormat';
import type { QuestionPathLevelTracker } from './QuestionPathLevelTracker';

/**
 * Decides whether an entry that was answered, or whose sub-path is done, is asked again: a recursive choice until the
 * driver takes an option that ends the repetition, a recursive job or product entry until every item was picked.
 */
export class GoToNextSiblingChoiceVisitor implements EntryVisitorAsync {
  stayOnCurrentQuestion = false;

  constructor(
    private readonly entry: Entry,
    private readonly questionPathLevel: QuestionPathLevelTracker,
    public exitRecursiveLoop: boolean,
    private readonly automaticAnswerProvider: AutomaticAnswerProvider,
    private readonly planningDataProvider: PlanningDataProvider | undefined,
    /**
     * Given while recorded answers are replayed: the entry that was answered next. Buffers and planning may have
     * changed since, so they cannot tell any more whether an entry was asked again at that time.
     */
    private readonly nextAnsweredEntry?: Entry,
  ) {}

  executeAsync(): Promise<void> {
    return this.entry.acceptAsync(this);
  }

  async visitChoiceAsync(entry: Choice): Promise<void> {
    if (entry.isRecursive) this.stayUnlessExitWasChosen();
  }

  async visitVariableChoiceAsync(entry: VariableChoice): Promise<void> {
    if (!entry.isRecursive) return;
    if (this.nextAnsweredEntry) {
      this.stayOnCurrentQuestion = this.nextAnsweredEntry.id === entry.id;
      this.exitRecursiveLoop = false;
      return;
    }
    const answer = await this.automaticAnswerProvider.getAutomaticAnswerAsync(entry);
    // An empty answer means that no option is left to show.
    if (answer?.type !== EntryDataType.Empty) this.stayUnlessExitWasChosen();
  }

  async visitSetJobEntryAsync(entry: SetJobEntry): Promise<void> {
    if (!entry.isRecursive) return;
    this.stayOnCurrentQuestion = this.nextAnsweredEntry
      ? this.nextAnsweredEntry.id === entry.id
      : !(await this.haveAllJobsBeenSelected());
  }

  async visitSetProductEntryAsync(entry: SetProductEntry): Promise<void> {
    if (!entry.isRecursive) return;
    this.stayOnCurrentQuestion = this.nextAnsweredEntry
      ? this.nextAnsweredEntry.id === entry.id
      : !(await this.haveAllProductsBeenSelected());
  }

  async haveAllJobsBeenSelected(): Promise<boolean> {
    const { planningContext } = this.questionPathLevel;
    if (!this.planningDataProvider || planningContext?.planningLevel !== PlanningLevelType.Place) return true;
    return this.haveAllPlanningIdsBeenSelected(
      await this.planningDataProvider.getSelectableJobIdsAsync(planningContext),
    );
  }

  async haveAllProductsBeenSelected(): Promise<boolean> {
    const { planningContext } = this.questionPathLevel;
    const hasProducts =
      planningContext?.planningLevel === PlanningLevelType.Place ||
      planningContext?.planningLevel === PlanningLevelType.Job;
    if (!this.planningDataProvider || !planningContext || !hasProducts) return true;
    return this.haveAllPlanningIdsBeenSelected(
      await this.planningDataProvider.getSelectableProductIdsAsync(planningContext),
    );
  }

  haveAllPlanningIdsBeenSelected(planningIds: readonly number[] | undefined): boolean {
    const selectedIds = this.questionPathLevel.selectedPlanningIds.get(this.entry.id) ?? [];
    return (planningIds ?? []).every((planningId) => selectedIds.includes(planningId));
  }

  async visitUnsupportedEntryAsync(_entry: UnsupportedEntry): Promise<void> {}

  async visitAlphaNumericEntryAsync(_entry: AlphaNumericEntry): Promise<void> {}

  async visitNumericEntryAsync(_entry: NumericEntry): Promise<void> {}

  async visitInfoMessageAsync(_entry: InfoMessageEntry): Promise<void> {}

  async visitSetNumberEntryAsync(_entry: SetNumberEntry): Promise<void> {}

  async visitSetStringEntryAsync(_entry: SetStringEntry): Promise<void> {}

  async visitAddStringEntryAsync(_entry: AddStringEntry): Promise<void> {}

  async visitConvertEntryAsync(_entry: ConvertEntry): Promise<void> {}

  async visitCopyNumberEntryAsync(_entry: CopyNumberEntry): Promise<void> {}

  async visitCopyStringEntryAsync(_entry: CopyStringEntry): Promise<void> {}

  async visitCopyStringVarEntryAsync(_entry: CopyStringVarEntry): Promise<void> {}

  async visitNumericOperationEntryAsync(_entry: NumericOperationEntry): Promise<void> {}

  async visitStringLengthEntryAsync(_entry: StringLengthEntry): Promise<void> {}

  async visitCompareAndJumpEntryAsync(_entry: CompareAndJumpEntry): Promise<void> {}

  async visitDecrementAndJumpEntryAsync(_entry: DecrementAndJumpEntry): Promise<void> {}

  async visitCopySystemToBufferEntryAsync(_entry: CopySystemToBufferEntry): Promise<void> {}

  async visitDateTimeEntryAsync(_entry: DateTimeEntry): Promise<void> {}

  async visitDocumentEntryAsync(_entry: DocumentEntry): Promise<void> {}

  async visitPictureEntryAsync(_entry: PictureEntry): Promise<void> {}

  async visitTrailerConnectEntryAsync(_entry: TrailerConnectEntry): Promise<void> {}

  async visitTrailerDisconnectEntryAsync(_entry: TrailerDisconnectEntry): Promise<void> {}

  async visitTrailerSelectEntryAsync(_entry: TrailerSelectEntry): Promise<void> {}

  async visitSendTextMessageEntryAsync(_entry: SendTextMessageEntry): Promise<void> {}

  async visitCopyBufferToPlanningEntryAsync(_entry: CopyBufferToPlanningEntry): Promise<void> {}

  async visitCopyPlanningToBufferEntryAsync(_entry: CopyPlanningToBufferEntry): Promise<void> {}

  async visitLoadTableContentsEntryAsync(_entry: LoadTableContentsEntry): Promise<void> {}

  async visitShowTableContentsEntryAsync(_entry: ShowTableContentsEntry): Promise<void> {}

  async visitSetNextViewEntryAsync(_entry: SetNextViewEntry): Promise<void> {}

  async visitScanNfcEntryAsync(_entry: ScanNfcEntry): Promise<void> {}

  async visitFinishPlanningEntryAsync(_entry: FinishPlanningEntry): Promise<void> {}

  async visitSetDocumentEntryAsync(_entry: SetDocumentEntry): Promise<void> {}

  async visitSetExtraInfoEntryAsync(_entry: SetExtraInfoEntry): Promise<void> {}

  async visitSetHyperlinkEntryAsync(_entry: SetHyperlinkEntry): Promise<void> {}

  async visitSetNextQuestionPathEntryAsync(_entry: SetNextQuestionPathEntry): Promise<void> {}

  async visitSetPalletEntryAsync(_entry: SetPalletEntry): Promise<void> {}

  async visitSetPictureEditEntryAsync(_entry: SetPictureEditEntry): Promise<void> {}

  async visitSetPictureEntryAsync(_entry: SetPictureEntry): Promise<void> {}

  async visitSetProblemEntryAsync(_entry: SetProblemEntry): Promise<void> {}

  async visitSetScanEntryAsync(_entry: SetScanEntry): Promise<void> {}

  async visitSetShareEntryAsync(_entry: SetShareEntry): Promise<void> {}

  async visitSetSignatureEntryAsync(_entry: SetSignatureEntry): Promise<void> {}

  async visitDocumentSessionEntryAsync(_entry: DocumentSessionEntry): Promise<void> {}

  async visitScanStateEntryAsync(_entry: ScanStateEntry): Promise<void> {}

  async visitSignatureEntryAsync(_entry: SignatureEntry): Promise<void> {}

  private stayUnlessExitWasChosen(): void {
    this.stayOnCurrentQuestion = !this.exitRecursiveLoop;
    this.exitRecursiveLoop = false;
  }
}
