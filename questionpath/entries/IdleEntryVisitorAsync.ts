/*
 * Provides empty asynchronous visit methods, so that a subclass overrides just the kinds of entry
 * it handles. A caller awaits `entry.acceptAsync(visitor)`; the entry calls the method of its own
 * kind and hands back the very promise that it gets. The caller therefore resumes when the
 * override has finished, and an error thrown in an override reaches the caller as a rejection.
 * Kinds without an override resolve with nothing done. There is no shared state here, and no
 * method calls another, so the order of visits is up to the caller.
 */
import type { AddStringEntry } from './AddStringEntry';
import type { AlphaNumericEntry } from './AlphaNumericEntry';
import type { Choice } from './Choice';
import type { CompareAndJumpEntry } from './CompareAndJumpEntry';
import type { ConvertEntry } from './ConvertEntry';
import type { CopyBufferToPlanningEntry } from './CopyBufferToPlanningEntry';
import type { CopyNumberEntry } from './CopyNumberEntry';
import type { CopyPlanningToBufferEntry } from './CopyPlanningToBufferEntry';
import type { CopyStringEntry } from './CopyStringEntry';
import type { CopyStringVarEntry } from './CopyStringVarEntry';
import type { CopySystemToBufferEntry } from './CopySystemToBufferEntry';
import type { DateTimeEntry } from './DateTimeEntry';
import type { DecrementAndJumpEntry } from './DecrementAndJumpEntry';
import type { DocumentEntry } from './DocumentEntry';
import type { DocumentSessionEntry } from './DocumentSessionEntry';
import type { EntryVisitorAsync } from './EntryVisitorAsync';
import type { FinishPlanningEntry } from './FinishPlanningEntry';
import type { InfoMessageEntry } from './InfoMessageEntry';
import type { LoadTableContentsEntry } from './LoadTableContentsEntry';
import type { NumericEntry } from './NumericEntry';
import type { NumericOperationEntry } from './NumericOperationEntry';
import type { PictureEntry } from './PictureEntry';
import type { ScanNfcEntry } from './ScanNfcEntry';
import type { ScanStateEntry } from './ScanStateEntry';
import type { SendTextMessageEntry } from './SendTextMessageEntry';
import type { SetDocumentEntry } from './SetDocumentEntry';
import type { SetExtraInfoEntry } from './SetExtraInfoEntry';
import type { SetHyperlinkEntry } from './SetHyperlinkEntry';
import type { SetJobEntry } from './SetJobEntry';
import type { SetNextQuestionPathEntry } from './SetNextQuestionPathEntry';
import type { SetNextViewEntry } from './SetNextViewEntry';
import type { SetNumberEntry } from './SetNumberEntry';
import type { SetPalletEntry } from './SetPalletEntry';
import type { SetPictureEditEntry } from './SetPictureEditEntry';
import type { SetPictureEntry } from './SetPictureEntry';
import type { SetProblemEntry } from './SetProblemEntry';
import type { SetProductEntry } from './SetProductEntry';
import type { SetScanEntry } from './SetScanEntry';
import type { SetShareEntry } from './SetShareEntry';
import type { SetSignatureEntry } from './SetSignatureEntry';
import type { SetStringEntry } from './SetStringEntry';
import type { ShowTableContentsEntry } from './ShowTableContentsEntry';
import type { SignatureEntry } from './SignatureEntry';
import type { StringLengthEntry } from './StringLengthEntry';
import type { TrailerConnectEntry } from './TrailerConnectEntry';
import type { TrailerDisconnectEntry } from './TrailerDisconnectEntry';
import type { TrailerSelectEntry } from './TrailerSelectEntry';
import type { UnsupportedEntry } from './UnsupportedEntry';
import type { VariableChoice } from './VariableChoice';

/** Lets every entry pass; a subclass names the kinds that it acts on. */
export abstract class IdleEntryVisitorAsync implements EntryVisitorAsync {
  /**
   * `async` is what makes the empty body valid: it returns a promise that is already fulfilled,
   * whereas a plain empty method would return undefined and not fit `Promise<void>`.
   */
  async visitChoiceAsync(_entry: Choice): Promise<void> {}

  async visitVariableChoiceAsync(_entry: VariableChoice): Promise<void> {}

  /**
   * Resolves like the others, so a caller cannot tell from the promise that the entry was
   * unsupported; a subclass that needs to know must override this.
   */
  async visitUnsupportedEntryAsync(_entry: UnsupportedEntry): Promise<void> {}

  async visitSetJobEntryAsync(_entry: SetJobEntry): Promise<void> {}

  async visitSetProductEntryAsync(_entry: SetProductEntry): Promise<void> {}

  async visitAlphaNumericEntryAsync(_entry: AlphaNumericEntry): Promise<void> {}

  async visitNumericEntryAsync(_entry: NumericEntry): Promise<void> {}

  /**
   * The name follows from the mapped type, which puts "Async" behind `visitInfoMessage`. That is
   * why there is no "Entry" in it, and an override must leave it out as well.
   */
  async visitInfoMessageAsync(_entry: InfoMessageEntry): Promise<void> {}

  /**
   * An override that stores the number should await or return `entry.performOperationAsync(...)`.
   * Otherwise the visit resolves before the write is done, and a later entry could still read the
   * old number.
   */
  async visitSetNumberEntryAsync(_entry: SetNumberEntry): Promise<void> {}

  async visitSetStringEntryAsync(_entry: SetStringEntry): Promise<void> {}

  async visitAddStringEntryAsync(_entry: AddStringEntry): Promise<void> {}

  async visitConvertEntryAsync(_entry: ConvertEntry): Promise<void> {}

  async visitCopyNumberEntryAsync(_entry: CopyNumberEntry): Promise<void> {}

  async visitCopyStringEntryAsync(_entry: CopyStringEntry): Promise<void> {}

  async visitCopyStringVarEntryAsync(_entry: CopyStringVarEntry): Promise<void> {}

  /**
   * The same holds for calculations: the destination of one operation can be an operand of the
   * next, so the visit should not resolve before the result is stored.
   */
  async visitNumericOperationEntryAsync(_entry: NumericOperationEntry): Promise<void> {}

  async visitStringLengthEntryAsync(_entry: StringLengthEntry): Promise<void> {}

  /**
   * The promise carries no value, so a subclass that follows jumps has to record the outcome in
   * its own state before it resolves.
   */
  async visitCompareAndJumpEntryAsync(_entry: CompareAndJumpEntry): Promise<void> {}

  async visitDecrementAndJumpEntryAsync(_entry: DecrementAndJumpEntry): Promise<void> {}

  async visitCopySystemToBufferEntryAsync(_entry: CopySystemToBufferEntry): Promise<void> {}

  async visitDateTimeEntryAsync(_entry: DateTimeEntry): Promise<void> {}

  async visitDocumentEntryAsync(_entry: DocumentEntry): Promise<void> {}

  async visitPictureEntryAsync(_entry: PictureEntry): Promise<void> {}

  async visitTrailerConnectEntryAsync(_entry: TrailerConnectEntry): Promise<void> {}

  async visitTrailerDisconnectEntryAsync(_entry: TrailerDisconnectEntry): Promise<void> {}

  async visitTrailerSelectEntryAsync(_entry: TrailerSelectEntry): Promise<void> {}

  /**
   * An override can await `entry.generateTextMessageAsync(...)` here, which needs a text provider
   * and a buffer provider; the subclass must hold both, since the visit passes only the entry.
   */
  async visitSendTextMessageEntryAsync(_entry: SendTextMessageEntry): Promise<void> {}

  async visitCopyBufferToPlanningEntryAsync(_entry: CopyBufferToPlanningEntry): Promise<void> {}

  async visitCopyPlanningToBufferEntryAsync(_entry: CopyPlanningToBufferEntry): Promise<void> {}

  async visitLoadTableContentsEntryAsync(_entry: LoadTableContentsEntry): Promise<void> {}

  async visitShowTableContentsEntryAsync(_entry: ShowTableContentsEntry): Promise<void> {}

  async visitSetNextViewEntryAsync(_entry: SetNextViewEntry): Promise<void> {}

  async visitScanNfcEntryAsync(_entry: ScanNfcEntry): Promise<void> {}

  /**
   * The entry brings its planning level and finish flags but no method that applies them, so the
   * work has to be written in the override.
   */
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

  /**
   * A new operation in `EntryVisitor` appears in `EntryVisitorAsync` by itself through the mapped
   * type, and this class then needs a matching empty method to compile. Subclasses go on compiling
   * without a change and ignore the new kind until they override its method.
   */
  async visitSignatureEntryAsync(_entry: SignatureEntry): Promise<void> {}
}
