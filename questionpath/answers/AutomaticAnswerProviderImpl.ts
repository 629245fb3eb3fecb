/*
 * Finds an answer for an entry by visiting it: getAutomaticAnswerAsync clears the shared field,
 * lets the entry call the visit method for its own kind, and returns what that method left in the
 * field. A visit that leaves nothing hands the question to the driver. Some visits give a fixed
 * answer, others derive one from the buffers or the texts, and the abstract ones are for the
 * subclass. The answers built here are created with true, where EntryDataFactory passes false for
 * what the driver entered.
 */
import type { AutomaticAnswerProvider, BufferProvider, TextProvider } from '../collaborators';
import type { AddStringEntry } from '../entries/AddStringEntry';
import type { AlphaNumericEntry } from '../entries/AlphaNumericEntry';
import type { Choice } from '../entries/Choice';
import type { ChoiceBase } from '../entries/ChoiceBase';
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
import { IdleEntryVisitorAsync } from '../entries/EntryVisitor';
import type { FinishPlanningEntry } from '../entries/FinishPlanningEntry';
import type { InputEntry } from '../entries/InputEntry';
import type { LoadTableContentsEntry } from '../entries/LoadTableContentsEntry';
import type { NumericEntry } from '../entries/NumericEntry';
import type { NumericOperationEntry } from '../entries/NumericOperationEntry';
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
import { CancelCurrentQuestionPath } from '../entrydata/CancelCurrentQuestionPath';
import { EmptyData } from '../entrydata/EmptyData';
import type { EntryData } from '../entrydata/EntryData';
import { HiddenStringData } from '../entrydata/HiddenStringData';
import { JumpData } from '../entrydata/JumpData';
import { SelectedChoice } from '../entrydata/SelectedChoice';
import { StringData } from '../entrydata/StringData';
import { BufferType } from '../enumerations/instructionSetFormat';
import { getOptionTextAsync } from '../utilities/textParts';
import type { VariableChoiceDetail } from '../values/choiceDetails';

/**
 * Answers the entries that need no driver. The entries that depend on the planning, the configuration or the device
 * are left to the app. One call at a time: the answer is built in `entryData`.
 */
export abstract class AutomaticAnswerProviderImpl
  extends IdleEntryVisitorAsync
  implements AutomaticAnswerProvider
{
  /** The answer that the running visit has found. Unset, the driver is asked. */
  protected entryData?: EntryData;

  /**
   * Both collaborators are protected so that the visits of a subclass can use them too. The
   * buffers themselves are not kept; each visit that reads them asks the provider again.
   */
  constructor(
    protected bufferProvider: BufferProvider,
    protected textProvider: TextProvider,
  ) {
    super();
  }

  /**
   * Without an entry the result is undefined straight away and no visit runs. An error thrown in a
   * visit reaches the caller as a rejected promise.
   */
  async getAutomaticAnswerAsync(entry: Entry | undefined): Promise<EntryData | undefined> {
    if (!entry) return undefined;
    // Needed because some visits set nothing. Without the reset, an info message asked about after
    // a scan state would return the answer of the scan state.
    this.entryData = undefined;
    // The wait matters: a choice or a text message sets its answer only after its texts have been
    // fetched.
    await entry.acceptAsync(this);
    return this.entryData;
  }

  /**
   * Declaring these methods abstract again takes away the versions inherited from the idle
   * visitor. A concrete subclass therefore does not compile until it has decided on each of them,
   * instead of silently leaving such an entry to the driver. An implementation reports its answer
   * by setting entryData, and leaves it unset to have the driver asked.
   */
  abstract override visitDocumentEntryAsync(entry: DocumentEntry): Promise<void>;
  abstract override visitScanNfcEntryAsync(entry: ScanNfcEntry): Promise<void>;
  abstract override visitSetDocumentEntryAsync(entry: SetDocumentEntry): Promise<void>;
  abstract override visitSetExtraInfoEntryAsync(entry: SetExtraInfoEntry): Promise<void>;
  abstract override visitSetHyperlinkEntryAsync(entry: SetHyperlinkEntry): Promise<void>;
  abstract override visitSetJobEntryAsync(entry: SetJobEntry): Promise<void>;
  abstract override visitSetPalletEntryAsync(entry: SetPalletEntry): Promise<void>;
  abstract override visitSetPictureEditEntryAsync(entry: SetPictureEditEntry): Promise<void>;
  abstract override visitSetPictureEntryAsync(entry: SetPictureEntry): Promise<void>;
  abstract override visitSetProblemEntryAsync(entry: SetProblemEntry): Promise<void>;
  abstract override visitSetProductEntryAsync(entry: SetProductEntry): Promise<void>;
  abstract override visitSetScanEntryAsync(entry: SetScanEntry): Promise<void>;
  abstract override visitSetShareEntryAsync(entry: SetShareEntry): Promise<void>;
  abstract override visitSetSignatureEntryAsync(entry: SetSignatureEntry): Promise<void>;
  abstract override visitShowTableContentsEntryAsync(entry: ShowTableContentsEntry): Promise<void>;
  abstract override visitTrailerSelectEntryAsync(entry: TrailerSelectEntry): Promise<void>;

  /**
   * From here down to visitSignatureEntryAsync the answer does not depend on the entry, which is
   * why the parameter is unused. These visits neither read nor write a buffer; they only settle
   * that the driver is not asked. Dropping one of them would bring back the inherited visit.
   */
  override async visitAddStringEntryAsync(_entry: AddStringEntry): Promise<void> {
    this.answerWithEmptyData();
  }

  override async visitConvertEntryAsync(_entry: ConvertEntry): Promise<void> {
    this.answerWithEmptyData();
  }

  override async visitCopyNumberEntryAsync(_entry: CopyNumberEntry): Promise<void> {
    this.answerWithEmptyData();
  }

  override async visitCopyStringEntryAsync(_entry: CopyStringEntry): Promise<void> {
    this.answerWithEmptyData();
  }

  override async visitCopyStringVarEntryAsync(_entry: CopyStringVarEntry): Promise<void> {
    this.answerWithEmptyData();
  }

  override async visitCopySystemToBufferEntryAsync(_entry: CopySystemToBufferEntry): Promise<void> {
    this.answerWithEmptyData();
  }

  override async visitLoadTableContentsEntryAsync(_entry: LoadTableContentsEntry): Promise<void> {
    this.answerWithEmptyData();
  }

  override async visitNumericOperationEntryAsync(_entry: NumericOperationEntry): Promise<void> {
    this.answerWithEmptyData();
  }

  override async visitSetNextViewEntryAsync(_entry: SetNextViewEntry): Promise<void> {
    this.answerWithEmptyData();
  }

  override async visitSetNumberEntryAsync(_entry: SetNumberEntry): Promise<void> {
    this.answerWithEmptyData();
  }

  override async visitSetStringEntryAsync(_entry: SetStringEntry): Promise<void> {
    this.answerWithEmptyData();
  }

  override async visitStringLengthEntryAsync(_entry: StringLengthEntry): Promise<void> {
    this.answerWithEmptyData();
  }

  override async visitTrailerDisconnectEntryAsync(_entry: TrailerDisconnectEntry): Promise<void> {
    this.answerWithEmptyData();
  }

  /**
   * An entry of an unsupported kind gets an answer as well, so it is not put to the driver.
   */
  override async visitUnsupportedEntryAsync(_entry: UnsupportedEntry): Promise<void> {
    this.answerWithEmptyData();
  }

  override async visitDocumentSessionEntryAsync(_entry: DocumentSessionEntry): Promise<void> {
    this.answerWithEmptyData();
  }

  override async visitScanStateEntryAsync(_entry: ScanStateEntry): Promise<void> {
    this.answerWithEmptyData();
  }

  override async visitSignatureEntryAsync(_entry: SignatureEntry): Promise<void> {
    this.answerWithEmptyData();
  }

  /**
   * This visit and the next two answer with a HiddenStringData instead of an EmptyData. The class
   * is part of the result, so they cannot be merged with answerWithEmptyData.
   */
  override async visitCopyBufferToPlanningEntryAsync(_entry: CopyBufferToPlanningEntry): Promise<void> {
    this.entryData = new HiddenStringData('', true);
  }

  override async visitCopyPlanningToBufferEntryAsync(_entry: CopyPlanningToBufferEntry): Promise<void> {
    this.entryData = new HiddenStringData('', true);
  }

  override async visitFinishPlanningEntryAsync(_entry: FinishPlanningEntry): Promise<void> {
    this.entryData = new HiddenStringData('', true);
  }

  /**
   * Answered only when the entry has autoSelect set and names a display buffer; otherwise the
   * driver types the value.
   */
  override async visitAlphaNumericEntryAsync(entry: AlphaNumericEntry): Promise<void> {
    this.answerFromBuffer(entry);
  }

  /**
   * The answer is the text of the number, not numeric data: a buffer holding 7 gives '7'.
   */
  override async visitNumericEntryAsync(entry: NumericEntry): Promise<void> {
    this.answerFromBuffer(entry);
  }

  /**
   * The text of the buffer is passed on as it stands, with no parsing or formatting as a date
   * here.
   */
  override async visitDateTimeEntryAsync(entry: DateTimeEntry): Promise<void> {
    this.answerFromBuffer(entry);
  }

  /**
   * When no option fits, entryData stays unset and the driver makes the choice.
   */
  override async visitChoiceAsync(entry: Choice): Promise<void> {
    await this.chooseFromBufferAsync(entry);
  }

  /** A choice of which every option shows an empty buffer has nothing to offer and is passed over. */
  override async visitVariableChoiceAsync(entry: VariableChoice): Promise<void> {
    // The pick comes first and the check for hidden options second, so an empty answer replaces a
    // pick when every option is hidden.
    await this.chooseFromBufferAsync(entry);
    const options = [...entry.choiceDetails.values()];
    // The test also holds for a choice without options, which is passed over too.
    if (options.every((option) => this.isHidden(option))) this.answerWithEmptyData();
  }

  override async visitCompareAndJumpEntryAsync(entry: CompareAndJumpEntry): Promise<void> {
    const { sourceBuffer, compareType, compareBuffer, compareValue } = entry;
    const buffers = this.bufferProvider.getBuffers();
    // A named buffer takes precedence over compareValue, even if both are set. With 2 in the
    // source buffer and GreaterThan, the value '1' gives true, while a compare buffer holding 7
    // gives false. An absent value is compared as an empty text.
    const isTrue = compareBuffer
      ? buffers.compareBufferValues(sourceBuffer, compareType, compareBuffer)
      : buffers.compare(sourceBuffer, compareType, compareValue ?? '');
    // A comparison that fails is an answer too: JumpData with false, not an unset field that would
    // bring in the driver.
    this.entryData = new JumpData(isTrue);
  }

  /**
   * The only visit here that changes a buffer itself. Each call counts down once more, so asking
   * twice for the same entry can give different answers: starting at 2, the first gives true and
   * the second false. Request the answer once per pass.
   */
  override async visitDecrementAndJumpEntryAsync(entry: DecrementAndJumpEntry): Promise<void> {
    this.entryData = new JumpData(await this.bufferProvider.getBuffers().decrement(entry.sourceBuffer));
  }

  /**
   * Cancelling has an answer class of its own, which lets the receiver tell it apart from simply
   * moving on.
   */
  override async visitSetNextQuestionPathEntryAsync(entry: SetNextQuestionPathEntry): Promise<void> {
    this.entryData = entry.cancelCurrentQuestionPath
      ? new CancelCurrentQuestionPath(true)
      : new EmptyData(true);
  }

  override async visitTrailerConnectEntryAsync(entry: TrailerConnectEntry): Promise<void> {
    const trailer = this.bufferProvider.getBuffers().getString(entry.sourceBuffer);
    // An unset buffer becomes an empty text, so the entry is still answered and the driver is not
    // asked.
    this.entryData = new HiddenStringData(trailer ?? '', true);
  }

  /**
   * The entry puts its message together from its parts, with the texts and buffers supplied here.
   * A single part with text id 11, for which the provider returns 'Full', gives the message
   * 'Full'.
   */
  override async visitSendTextMessageEntryAsync(entry: SendTextMessageEntry): Promise<void> {
    const message = await entry.generateTextMessageAsync(this.textProvider, this.bufferProvider);
    this.entryData = new HiddenStringData(message, true);
  }

  /**
   * Open to subclasses, so that their own visits can give the same answer.
   */
  protected answerWithEmptyData(): void {
    this.entryData = new EmptyData(true);
  }

  /**
   * Shared by the alphanumeric, numeric and date-time visits. Both conditions must hold; otherwise
   * the return leaves entryData unset.
   */
  private answerFromBuffer({ autoSelect, displayFromStorage }: InputEntry): void {
    if (!autoSelect || !displayFromStorage) return;
    const text = this.bufferProvider.getBuffers().getString(displayFromStorage);
    // Once autoSelect applies there is always an answer: an unset buffer gives an empty text
    // rather than a question to the driver.
    this.entryData = new StringData(text ?? '', true);
  }

  /** Picks the option whose text, or whose index, stands in the display buffer; the last one when several do. */
  private async chooseFromBufferAsync({
    autoSelect,
    displayFromStorage,
    choiceDetails,
  }: ChoiceBase): Promise<void> {
    if (!autoSelect || !displayFromStorage) return;
    const buffers = this.bufferProvider.getBuffers();
    // The type of the buffer decides what is matched: a string buffer is compared with the option
    // texts, any other type with the option indexes. Only one of the two values below is read, and
    // the other stays undefined.
    const isText = displayFromStorage.type === BufferType.String;
    const text = isText ? buffers.getString(displayFromStorage) : undefined;
    const number = isText ? undefined : buffers.getInt(displayFromStorage);

    // The loop has no early exit, and each match overwrites the one before. With the texts Full,
    // Half and Half, the value 'Half' first selects index 1 and then index 2. Waiting for each
    // text in turn keeps this order fixed.
    for (const option of choiceDetails.values()) {
      // An unset or empty string buffer falls through to the index comparison, where number is
      // undefined and so equals no index. The text comparison is exact, so 'half' does not select
      // 'Half'. With an int buffer, 2 selects index 2, while -1 or 7 fits none of the indexes 0 to
      // 2.
      const isChosen = text
        ? text === (await getOptionTextAsync(option, this.textProvider))
        : number === option.index;
      if (isChosen) this.entryData = new SelectedChoice(option.index, true);
    }
  }

  /**
   * Tells whether an option of a variable choice has nothing to show. An option that names no
   * buffer is never hidden, nor is one with showIfBufferEmpty, whatever its buffer holds.
   */
  private isHidden({ displayFromStorageString, showIfBufferEmpty }: VariableChoiceDetail): boolean {
    if (!displayFromStorageString || showIfBufferEmpty) return false;
    // Only the index of the reference is used, so the lookup is among the string buffers. Unset
    // and blank count alike: two spaces trim to an empty text and hide the option, 'T-7' keeps it.
    return !this.bufferProvider.getBuffers().getStringByIndex(displayFromStorageString.index)?.trim();
  }
}
