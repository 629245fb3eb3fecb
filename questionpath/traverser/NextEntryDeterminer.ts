import type { ChoiceBase } from '../entries/ChoiceBase';
import type { CompareAndJumpEntry } from '../entries/CompareAndJumpEntry';
import type { DecrementAndJumpEntry } from '../entries/DecrementAndJumpEntry';
import type { SetJobEntry } from '../entries/SetJobEntry';
import type { SetProductEntry } from '../entries/SetProductEntry';
import type { ShowTableContentsEntry } from '../entries/ShowTableContentsEntry';
import type { TrailerSelectEntry } from '../entries/TrailerSelectEntry';
import type { CancelCurrentQuestionPath } from '../entrydata/CancelCurrentQuestionPath';
import type { DocumentData } from '../entrydata/DocumentData';
import type { DoubleNumericData } from '../entrydata/DoubleNumericData';
import type { EmptyData } from '../entrydata/EmptyData';
import type { EntryDataVisitorAsync } from '../entrydata/EntryDataVisitorAsync';
import type { ExtraInfoData } from '../entrydata/ExtraInfoData';
import type { FormattedTextData } from '../entrydata/FormattedTextData';
import type { HiddenStringData } from '../entrydata/HiddenStringData';
import type { IntNumericData } from '../entrydata/IntNumericData';
import type { JumpData } from '../entrydata/JumpData';
import type { LinkClickedData } from '../entrydata/LinkClickedData';
import type { NfcScanData } from '../entrydata/NfcScanData';
import type { PalletData } from '../entrydata/PalletData';
import type { PictureEditData } from '../entrydata/PictureEditData';
import type { ProblemData } from '../entrydata/ProblemData';
import type { ScanData } from '../entrydata/ScanData';
import type { SelectedChoice } from '../entrydata/SelectedChoice';
import type { SelectedJob } from '../entrydata/SelectedJob';
import type { SelectedProduct } from '../entrydata/SelectedProduct';
import type { SetPictureData } from '../entrydata/SetPictureData';
import type { SignatureData } from '../entrydata/SignatureData';
import type { StcData } from '../entrydata/StcData';
import type { StringData } from '../entrydata/StringData';
import type { TrailerSelection } from '../entrydata/TrailerSelection';
import { InstructionType, PlanningLevelType } from '../enumerations/instructionSetFormat';
import type { InstructionReference } from '../values/InstructionReference';
import { PlanningContextProxy } from '../values/PlanningContextProxy';
import type { QuestionPathTraverser } from './QuestionPathTraverser';

/**
 * Moves the walk on from an answered entry. Most answers lead to the next entry of the list; a jump, an option or a
 * picked item can first lead through a sub-path, from which the walk comes back to the entry that opened it.
 */
export class NextEntryDeterminer implements EntryDataVisitorAsync {
  constructor(private readonly callback: QuestionPathTraverser) {}

  visitCancelCurrentQuestionPathAsync(_data: CancelCurrentQuestionPath): Promise<void> {
    return this.callback.closeQuestionPathAsync();
  }

  visitJumpDataAsync(data: JumpData): Promise<void> {
    const entry =
      this.currentEntryOf<CompareAndJumpEntry>(InstructionType.CompareAndJump) ??
      this.currentEntryOf<DecrementAndJumpEntry>(InstructionType.DecrementAndJump);
    return this.followAsync(data.jumpPath ? entry?.trueInstruction : entry?.falseInstruction);
  }

  visitSelectedChoiceAsync(data: SelectedChoice): Promise<void> {
    const entry =
      this.currentEntryOf<ChoiceBase>(InstructionType.Choice) ??
      this.currentEntryOf<ChoiceBase>(InstructionType.ChoiceVar);
    const option = entry?.getChoiceDetail(data.index);
    if (!entry || !option) return this.callback.goToNextSiblingAsync();

    this.callback.setExitRecursiveLoop(entry.isRecursive && option.exitRecursiveLoop);
    return this.callback.goToQuestionPathAsync(option.instructionReference);
  }

  visitSelectedJobAsync(data: SelectedJob): Promise<void> {
    const entry = this.currentEntryOf<SetJobEntry>(InstructionType.SetJob);
    return this.followPlanningItemAsync(entry, data.jobId, PlanningLevelType.Job);
  }

  visitSelectedProductAsync(data: SelectedProduct): Promise<void> {
    const entry = this.currentEntryOf<SetProductEntry>(InstructionType.SetProduct);
    return this.followPlanningItemAsync(entry, data.productId, PlanningLevelType.Product);
  }

  visitStcDataAsync(_data: StcData): Promise<void> {
    return this.followAsync(this.currentEntryOf<ShowTableContentsEntry>(InstructionType.STC)?.onSelect);
  }

  visitTrailerSelectionAsync(data: TrailerSelection): Promise<void> {
    const entry = this.currentEntryOf<TrailerSelectEntry>(InstructionType.TrailerSelect);
    return this.followAsync((data.isOnOtherSelection ? entry?.onOther : undefined) ?? entry?.onSelect);
  }

  visitDoubleNumericDataAsync(_data: DoubleNumericData): Promise<void> {
    return this.callback.goToNextSiblingAsync();
  }

  visitEmptyDataAsync(_data: EmptyData): Promise<void> {
    return this.callback.goToNextSiblingAsync();
  }

  visitFormattedTextDataAsync(_data: FormattedTextData): Promise<void> {
    return this.callback.goToNextSiblingAsync();
  }

  visitHiddenStringDataAsync(_data: HiddenStringData): Promise<void> {
    return this.callback.goToNextSiblingAsync();
  }

  visitIntNumericDataAsync(_data: IntNumericData): Promise<void> {
    return this.callback.goToNextSiblingAsync();
  }

  visitNfcScanDataAsync(_data: NfcScanData): Promise<void> {
    return this.callback.goToNextSiblingAsync();
  }

  visitPictureDataAsync(_data: SetPictureData): Promise<void> {
    return this.callback.goToNextSiblingAsync();
  }

  visitPictureEditDataAsync(_data: PictureEditData): Promise<void> {
    return this.callback.goToNextSiblingAsync();
  }

  visitDocumentDataAsync(_data: DocumentData): Promise<void> {
    return this.callback.goToNextSiblingAsync();
  }

  visitSignatureDataAsync(_data: SignatureData): Promise<void> {
    return this.callback.goToNextSiblingAsync();
  }

  visitStringDataAsync(_data: StringData): Promise<void> {
    return this.callback.goToNextSiblingAsync();
  }

  visitExtraInfoDataAsync(_data: ExtraInfoData): Promise<void> {
    return this.callback.goToNextSiblingAsync();
  }

  visitLinkClickedDataAsync(_data: LinkClickedData): Promise<void> {
    return this.callback.goToNextSiblingAsync();
  }

  visitPalletDataAsync(_data: PalletData): Promise<void> {
    return this.callback.goToNextSiblingAsync();
  }

  visitProblemDataAsync(_data: ProblemData): Promise<void> {
    return this.callback.goToNextSiblingAsync();
  }

  visitScanDataAsync(_data: ScanData): Promise<void> {
    return this.callback.goToNextSiblingAsync();
  }

  /** The answered entry, when it is of the kind that the answer is meant for. */
  private currentEntryOf<Kind>(instructionType: InstructionType): Kind | undefined {
    const entry = this.callback.getCurrentQuestion();
    return entry?.instructionType === instructionType ? (entry as Kind) : undefined;
  }

  private followAsync(reference: InstructionReference | undefined): Promise<void> {
    return reference ? this.callback.goToQuestionPathAsync(reference) : this.callback.goToNextSiblingAsync();
  }

  private followPlanningItemAsync(
    entry: SetJobEntry | SetProductEntry | undefined,
    planningId: number,
    planningLevel: PlanningLevelType,
  ): Promise<void> {
    if (!entry) return this.callback.goToNextSiblingAsync();

    this.callback.getCurrentLevel()?.addSelectedPlanningId(entry, planningId);
    if (entry.onSelect) {
      this.callback.setPlanningContext(new PlanningContextProxy(planningId, planningLevel));
    }
    return this.followAsync(entry.onSelect);
  }
}
