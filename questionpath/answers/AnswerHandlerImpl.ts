/*
 * Turns an entry and its recorded data into buffer writes or queued operations by two visits in a
 * row. `handleAsync` stores the data, and the entry then calls the method for its own kind. Where
 * the answer matters, that method builds a small local visitor and passes it to the data, which
 * calls the method for its kind in turn; a kind without a method there is left to the visitor's
 * base class. Operations go to the attached callback under the feedback id of the current call.
 */
import type { BufferReference } from '../buffers/BufferReference';
import type { AnswerHandler, AnswerHandlerCallback, BufferProvider, TextProvider } from '../collaborators';
import { DelayedTextMessage } from '../completeoperations/DelayedTextMessage';
import { NextQuestionPath } from '../completeoperations/NextQuestionPath';
import type { OnQuestionPathCompleteOperation } from '../completeoperations/OnQuestionPathCompleteOperation';
import { SendDocumentsOperation } from '../completeoperations/SendDocumentsOperation';
import { SetNextViewOperation } from '../completeoperations/SetNextViewOperation';
import type { AddStringEntry } from '../entries/AddStringEntry';
import type { AlphaNumericEntry } from '../entries/AlphaNumericEntry';
import type { Choice } from '../entries/Choice';
import type { ChoiceBase } from '../entries/ChoiceBase';
import type { ConvertEntry } from '../entries/ConvertEntry';
import type { CopyBufferToPlanningEntry } from '../entries/CopyBufferToPlanningEntry';
import type { CopyNumberEntry } from '../entries/CopyNumberEntry';
import type { CopyPlanningToBufferEntry } from '../entries/CopyPlanningToBufferEntry';
import type { CopyStringEntry } from '../entries/CopyStringEntry';
import type { CopyStringVarEntry } from '../entries/CopyStringVarEntry';
import type { CopySystemToBufferEntry } from '../entries/CopySystemToBufferEntry';
import type { DateTimeEntry } from '../entries/DateTimeEntry';
import type { DocumentEntry } from '../entries/DocumentEntry';
import type { Entry } from '../entries/Entry';
import { IdleEntryVisitorAsync } from '../entries/EntryVisitor';
import type { FinishPlanningEntry } from '../entries/FinishPlanningEntry';
import type { InputEntry } from '../entries/InputEntry';
import type { LoadTableContentsEntry } from '../entries/LoadTableContentsEntry';
import type { NumericEntry } from '../entries/NumericEntry';
import type { NumericOperationEntry } from '../entries/NumericOperationEntry';
import type { ScanNfcEntry } from '../entries/ScanNfcEntry';
import type { SendTextMessageEntry } from '../entries/SendTextMessageEntry';
import type { SetDocumentEntry } from '../entries/SetDocumentEntry';
import type { SetNextQuestionPathEntry } from '../entries/SetNextQuestionPathEntry';
import type { SetNextViewEntry } from '../entries/SetNextViewEntry';
import type { SetNumberEntry } from '../entries/SetNumberEntry';
import type { SetPictureEditEntry } from '../entries/SetPictureEditEntry';
import type { SetStringEntry } from '../entries/SetStringEntry';
import type { ShowTableContentsEntry } from '../entries/ShowTableContentsEntry';
import type { StringLengthEntry } from '../entries/StringLengthEntry';
import type { TrailerConnectEntry } from '../entries/TrailerConnectEntry';
import type { TrailerDisconnectEntry } from '../entries/TrailerDisconnectEntry';
import type { TrailerSelectEntry } from '../entries/TrailerSelectEntry';
import type { VariableChoice } from '../entries/VariableChoice';
import type { DocumentData } from '../entrydata/DocumentData';
import type { DoubleNumericData } from '../entrydata/DoubleNumericData';
import type { EmptyData } from '../entrydata/EmptyData';
import type { EntryData } from '../entrydata/EntryData';
import type { HiddenStringData } from '../entrydata/HiddenStringData';
import type { IntNumericData } from '../entrydata/IntNumericData';
import type { NfcScanData } from '../entrydata/NfcScanData';
import type { PictureEditData } from '../entrydata/PictureEditData';
import type { SelectedChoice } from '../entrydata/SelectedChoice';
import type { StringData } from '../entrydata/StringData';
import {
  HiddenStringDataVisitor,
  NfcScanDataVisitor,
  NumericDataVisitor,
  PictureEditDataVisitor,
  SelectedChoiceVisitor,
  SetDocumentDataVisitor,
  StringUserInputVisitor,
  TrailerSelectionVisitor,
} from '../entrydata/singleKindVisitors';
import type { TrailerSelection } from '../entrydata/TrailerSelection';
import { TextMessageSendType } from '../enumerations/entryOptions';
import { BufferType } from '../enumerations/instructionSetFormat';
import { getOptionTextAsync } from '../utilities/textParts';
import type { ChoiceDetailBase } from '../values/choiceDetails';

/**
 * Acts on recorded answers: keeps them in the buffers that the entries name, and queues the work that waits for the
 * end of the path. What needs the planning, the trailers or the device is left to the app. An answer of a kind that
 * an entry does not expect changes nothing. One call at a time: the answer is kept in `data`.
 */
export abstract class AnswerHandlerImpl extends IdleEntryVisitorAsync implements AnswerHandler {
  /**
   * Undefined until `attach` is called. Operations that come up before that are dropped without an
   * error.
   */
  protected callback?: AnswerHandlerCallback;
  /**
   * Has no value before the first `handleAsync`, so a visit that reads the data must not be
   * started in another way.
   */
  protected data!: EntryData;
  /**
   * Stamped on each operation that this class queues, which ties it to the answer it came from.
   */
  protected feedbackId = 0;
  /**
   * Not read in this class, only kept for subclasses. It is true unless the caller says otherwise.
   */
  protected isNewFeedback = true;

  constructor(
    protected bufferProvider: BufferProvider,
    protected textProvider: TextProvider,
  ) {
    super();
  }

  /**
   * There is one callback at a time: a second call replaces the first.
   */
  attach(callback: AnswerHandlerCallback): void {
    this.callback = callback;
  }

  /**
   * Callers must await this before they handle the next answer. The visits read the fields only
   * when they need them, so an overlapping call could store the wrong data or queue an operation
   * under the wrong feedback id.
   */
  async handleAsync(entry: Entry, data: EntryData, feedbackId: number, isNewFeedback = true): Promise<void> {
    this.data = data;
    this.feedbackId = feedbackId;
    this.isNewFeedback = isNewFeedback;
    // The fields must be set before this line, because the entry calls straight back into a visit
    // method that reads them.
    await entry.acceptAsync(this);
  }

  addOnQuestionPathCompleteOperation(operation: OnQuestionPathCompleteOperation): void {
    this.callback?.addOnQuestionPathCompleteOperation(operation);
  }

  /**
   * Declaring these inherited visits abstract again makes the compiler demand them from a concrete
   * subclass, whatever the base class offers for them.
   */
  abstract override visitCopyBufferToPlanningEntryAsync(entry: CopyBufferToPlanningEntry): Promise<void>;
  abstract override visitCopyPlanningToBufferEntryAsync(entry: CopyPlanningToBufferEntry): Promise<void>;
  abstract override visitCopySystemToBufferEntryAsync(entry: CopySystemToBufferEntry): Promise<void>;
  abstract override visitFinishPlanningEntryAsync(entry: FinishPlanningEntry): Promise<void>;
  abstract override visitLoadTableContentsEntryAsync(entry: LoadTableContentsEntry): Promise<void>;
  abstract override visitShowTableContentsEntryAsync(entry: ShowTableContentsEntry): Promise<void>;
  abstract override visitTrailerConnectEntryAsync(entry: TrailerConnectEntry): Promise<void>;
  abstract override visitTrailerDisconnectEntryAsync(entry: TrailerDisconnectEntry): Promise<void>;

  /**
   * The entry does the work on the buffers itself, and the recorded data is not looked at. The
   * same holds for the visits below that call `performOperationAsync`: a `SetNumberEntry` with
   * value 3 stores 3 even though its data is empty.
   */
  override async visitAddStringEntryAsync(entry: AddStringEntry): Promise<void> {
    await entry.performOperationAsync(this.bufferProvider);
  }

  override async visitConvertEntryAsync(entry: ConvertEntry): Promise<void> {
    await entry.performOperationAsync(this.bufferProvider);
  }

  override async visitCopyNumberEntryAsync(entry: CopyNumberEntry): Promise<void> {
    await entry.performOperationAsync(this.bufferProvider);
  }

  override async visitCopyStringEntryAsync(entry: CopyStringEntry): Promise<void> {
    await entry.performOperationAsync(this.bufferProvider);
  }

  override async visitCopyStringVarEntryAsync(entry: CopyStringVarEntry): Promise<void> {
    await entry.performOperationAsync(this.bufferProvider);
  }

  override async visitNumericOperationEntryAsync(entry: NumericOperationEntry): Promise<void> {
    await entry.performOperationAsync(this.bufferProvider);
  }

  override async visitSetNumberEntryAsync(entry: SetNumberEntry): Promise<void> {
    await entry.performOperationAsync(this.bufferProvider);
  }

  override async visitStringLengthEntryAsync(entry: StringLengthEntry): Promise<void> {
    await entry.performOperationAsync(this.bufferProvider);
  }

  /**
   * Needs the texts as well, because the entry names its string by a text id: with 11 for "Full",
   * the buffer gets "Full".
   */
  override async visitSetStringEntryAsync(entry: SetStringEntry): Promise<void> {
    await entry.performOperationAsync(this.bufferProvider, this.textProvider);
  }

  override async visitAlphaNumericEntryAsync(entry: AlphaNumericEntry): Promise<void> {
    await this.storeTypedTextAsync(entry);
  }

  /**
   * A date or time is stored as the string it was recorded as, without conversion here.
   */
  override async visitDateTimeEntryAsync(entry: DateTimeEntry): Promise<void> {
    await this.storeTypedTextAsync(entry);
  }

  override async visitNumericEntryAsync({ storage }: NumericEntry): Promise<void> {
    // A numeric entry may have no buffer. Its answer then changes nothing here.
    if (!storage) return;
    const buffers = this.bufferProvider.getBuffers();
    // The class is local so that its methods can reach `buffers` and `storage`. Inside them `this`
    // is the visitor and not the handler, so whatever they need from the handler has to be taken
    // out beforehand.
    class StoreNumber extends NumericDataVisitor {
      visitIntNumericDataAsync({ data }: IntNumericData) {
        return buffers.setIntAsync(storage, data);
      }

      /**
       * The kind of the data picks the setter, not the type of `storage`.
       */
      visitDoubleNumericDataAsync({ data }: DoubleNumericData) {
        return buffers.setDoubleAsync(storage, data);
      }

      /**
       * An empty answer removes the number, so that later entries do not read an older one: a
       * buffer that held 99 has no value afterwards. Typed text differs, where an empty answer
       * leaves the buffer as it was.
       */
      visitEmptyDataAsync(_data: EmptyData) {
        return buffers.removeAsync(storage);
      }
    }
    await this.data.acceptAsync(new StoreNumber());
  }

  /**
   * The options of a plain choice show no buffer, so a number buffer gets the index and a string
   * buffer the option's own text.
   */
  override async visitChoiceAsync(entry: Choice): Promise<void> {
    await this.storeChoiceAsync(entry, () => undefined);
  }

  /**
   * An option may name a string buffer whose content it shows. `storeChoiceAsync` then prefers
   * that buffer to the option's own index and text.
   */
  override async visitVariableChoiceAsync(entry: VariableChoice): Promise<void> {
    await this.storeChoiceAsync(entry, (option) => option.displayFromStorageString);
  }

  override async visitScanNfcEntryAsync({ storeScanCount, storeScans }: ScanNfcEntry): Promise<void> {
    const buffers = this.bufferProvider.getBuffers();
    class StoreScans extends NfcScanDataVisitor {
      async visitNfcScanDataAsync({ scanCount, scanData }: NfcScanData) {
        // Either buffer may be absent from the entry. The setter is called all the same, and
        // without a reference for the count the scans are still stored.
        await buffers.setIntAsync(storeScanCount, scanCount);
        await buffers.setStringAsync(storeScans, scanData);
      }
    }
    await this.data.acceptAsync(new StoreScans());
  }

  override async visitTrailerSelectEntryAsync({ destinationBuffer }: TrailerSelectEntry): Promise<void> {
    const buffers = this.bufferProvider.getBuffers();
    class StoreTrailer extends TrailerSelectionVisitor {
      /**
       * Only the selected trailer itself is kept. The rest of the selection is not used here.
       */
      visitTrailerSelectionAsync({ selectedTrailer }: TrailerSelection) {
        return buffers.setStringAsync(destinationBuffer, selectedTrailer);
      }
    }
    await this.data.acceptAsync(new StoreTrailer());
  }

  /**
   * The entry is not read, because the document session and the comment both come from the data.
   * With empty data nothing is queued.
   */
  override async visitDocumentEntryAsync(_entry: DocumentEntry): Promise<void> {
    await this.queueDocumentsAsync();
  }

  override async visitSetDocumentEntryAsync(_entry: SetDocumentEntry): Promise<void> {
    await this.queueDocumentsAsync();
  }

  override async visitSetPictureEditEntryAsync(_entry: SetPictureEditEntry): Promise<void> {
    // An arrow function keeps `this` bound to the handler, which the method of the local class
    // could not reach. A picture edit brings no comment, so an empty one is passed.
    const queue = (sessionId: string) => this.queueSendDocuments(sessionId, '');
    class QueuePicture extends PictureEditDataVisitor {
      async visitPictureEditDataAsync({ documentSessionId }: PictureEditData) {
        queue(documentSessionId);
      }
    }
    await this.data.acceptAsync(new QueuePicture());
  }

  /** The app's subclass sends the messages that go out at once. */
  override async visitSendTextMessageEntryAsync({ sendType }: SendTextMessageEntry): Promise<void> {
    // Any other send type ends here without an operation, so only a message that waits for the end
    // of the path is queued.
    if (sendType !== TextMessageSendType.UponFinishingQuestionPath) return;
    const queue = (text: string) =>
      this.addOnQuestionPathCompleteOperation(new DelayedTextMessage(this.feedbackId, text));
    class QueueMessage extends HiddenStringDataVisitor {
      async visitHiddenStringDataAsync({ data }: HiddenStringData) {
        queue(data);
      }
    }
    await this.data.acceptAsync(new QueueMessage());
  }

  override async visitSetNextQuestionPathEntryAsync({ nextAction }: SetNextQuestionPathEntry): Promise<void> {
    // An entry that only cancels the path is read back from the store with a next action of id 0 and type 0. Queued,
    // it would take the place of the next action that an earlier entry has set.
    if (!nextAction || (!nextAction.actionId && !nextAction.actionType)) return;
    // Only the id is passed on; the type just decides whether there is a next action at all. Id 0
    // with a type other than 0 is therefore still queued, as id 0.
    this.addOnQuestionPathCompleteOperation(new NextQuestionPath(this.feedbackId, nextAction.actionId));
  }

  /**
   * Queued whatever the data is, since the view and its data come from the entry alone.
   */
  override async visitSetNextViewEntryAsync({ viewType, viewData }: SetNextViewEntry): Promise<void> {
    this.addOnQuestionPathCompleteOperation(new SetNextViewOperation(this.feedbackId, viewType, viewData));
  }

  /**
   * Shared by the entries whose answer is a string. Only `StringData` writes: after an empty
   * answer, a buffer that held "before" still holds it.
   */
  private async storeTypedTextAsync({ storage }: InputEntry): Promise<void> {
    const buffers = this.bufferProvider.getBuffers();
    class StoreText extends StringUserInputVisitor {
      visitStringDataAsync({ data }: StringData) {
        return buffers.setStringAsync(storage, data);
      }
    }
    await this.data.acceptAsync(new StoreText());
  }

  /**
   * A number buffer takes the index of the chosen option, a string buffer its text. An option that shows a filled
   * buffer gives the index of that buffer, or the text in it.
   */
  private async storeChoiceAsync<Detail extends ChoiceDetailBase>(
    { storage, choiceDetails }: ChoiceBase<Detail>,
    getDisplayBuffer: (option: Detail) => BufferReference | undefined,
  ): Promise<void> {
    // Without a buffer to fill there is nothing to keep, and the option's text need not be looked
    // up.
    if (!storage) return;
    const buffers = this.bufferProvider.getBuffers();
    const { textProvider } = this;
    class StoreChoice extends SelectedChoiceVisitor {
      async visitSelectedChoiceAsync({ index }: SelectedChoice) {
        // The details are found by option index. For an index that no option has, such as 9 in a
        // choice of two, the buffer keeps its old value.
        const option = choiceDetails.get(index);
        if (!option) return;
        const displayBuffer = getDisplayBuffer(option);
        // Undefined if the option names no buffer or the named one holds no string. Both cases
        // then fall back to the option's own index or text.
        const displayed = displayBuffer && buffers.getStringByIndex(displayBuffer.index);
        // Any type other than string gets a number. If option 1 shows buffer 5 and that holds "
        // Pallets ", the number is 5; if the shown buffer is empty, it is the index 1. Here a
        // buffer with only spaces counts as filled.
        if (storage?.type !== BufferType.String) {
          await buffers.setIntAsync(storage, displayBuffer && displayed ? displayBuffer.index : index);
        } else {
          // Trimming only tests for visible content: " Pallets " is stored with its spaces, while
          // a buffer of two spaces gives way to the option's own text.
          const text = displayed?.trim() ? displayed : await getOptionTextAsync(option, textProvider);
          // An option without a text empties the string buffer, so no earlier value stays behind.
          await buffers.setStringAsync(storage, text ?? '');
        }
      }
    }
    await this.data.acceptAsync(new StoreChoice());
  }

  /**
   * Serves both document entries. Only `DocumentData` queues something, with its own session and
   * comment.
   */
  private async queueDocumentsAsync(): Promise<void> {
    const queue = (sessionId: string, comment: string) => this.queueSendDocuments(sessionId, comment);
    class QueueDocuments extends SetDocumentDataVisitor {
      async visitDocumentDataAsync({ documentSessionId, comment }: DocumentData) {
        queue(documentSessionId, comment);
      }
    }
    await this.data.acceptAsync(new QueueDocuments());
  }

  /**
   * Uses the feedback id that is current at this moment, which is right only as long as the
   * answers are handled one after another.
   */
  private queueSendDocuments(documentSessionId: string, comment: string): void {
    this.addOnQuestionPathCompleteOperation(
      new SendDocumentsOperation(this.feedbackId, documentSessionId, comment),
    );
  }
}
