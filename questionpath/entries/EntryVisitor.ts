/*
 * Defines what can be done with an entry without asking for its class: the entry's accept or
 * acceptAsync picks the operation, and the visitor supplies the behaviour. IdleEntryVisitor is the
 * source of the synchronous operations, EntryVisitorAsync derives its names and parameters from
 * it, and IdleEntryVisitorAsync implements the result. A new kind of entry with its own visit
 * therefore needs a method in both classes. The entries are imported as types only, so the mutual
 * references between them and this module leave no import cycle at run time.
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

/** One operation for each kind of entry. It does nothing: a subclass overrides those of the kinds that it acts on. */
export class IdleEntryVisitor {
  /**
   * Plain and variable choices arrive at separate operations, so a visitor that treats them alike
   * has to override both.
   */
  visitChoice(_entry: Choice): void {}
  visitVariableChoice(_entry: VariableChoice): void {}
  /**
   * Shared by several instruction types, among them PauseTrip and Mute. An override that must tell
   * them apart has to read instructionType from the entry.
   */
  visitUnsupportedEntry(_entry: UnsupportedEntry): void {}
  visitSetJobEntry(_entry: SetJobEntry): void {}
  visitSetProductEntry(_entry: SetProductEntry): void {}
  visitAlphaNumericEntry(_entry: AlphaNumericEntry): void {}
  visitNumericEntry(_entry: NumericEntry): void {}
  /**
   * The name lacks the "Entry" that the class InfoMessageEntry has. The factory test makes an
   * exception for it, so a rename has to change that test too.
   */
  visitInfoMessage(_entry: InfoMessageEntry): void {}
  visitSetNumberEntry(_entry: SetNumberEntry): void {}
  visitSetStringEntry(_entry: SetStringEntry): void {}
  /**
   * The entry can do this work itself through performOperationAsync, but a synchronous visit
   * cannot wait for it: an override that starts it here may return before the destination is
   * written. The async twin can await it.
   */
  visitAddStringEntry(_entry: AddStringEntry): void {}
  visitConvertEntry(_entry: ConvertEntry): void {}
  visitCopyNumberEntry(_entry: CopyNumberEntry): void {}
  visitCopyStringEntry(_entry: CopyStringEntry): void {}
  visitCopyStringVarEntry(_entry: CopyStringVarEntry): void {}
  visitNumericOperationEntry(_entry: NumericOperationEntry): void {}
  visitStringLengthEntry(_entry: StringLengthEntry): void {}
  /**
   * The entry has no operation of its own to call. An override must compare the values and choose
   * between trueInstruction and falseInstruction, either of which may be undefined.
   */
  visitCompareAndJumpEntry(_entry: CompareAndJumpEntry): void {}
  /**
   * As with the comparison, the entry only names the counter and the targets; a visitor that does
   * nothing here leaves the counter as it was.
   */
  visitDecrementAndJumpEntry(_entry: DecrementAndJumpEntry): void {}
  visitCopySystemToBufferEntry(_entry: CopySystemToBufferEntry): void {}
  visitDateTimeEntry(_entry: DateTimeEntry): void {}
  visitDocumentEntry(_entry: DocumentEntry): void {}
  visitPictureEntry(_entry: PictureEntry): void {}
  visitTrailerConnectEntry(_entry: TrailerConnectEntry): void {}
  visitTrailerDisconnectEntry(_entry: TrailerDisconnectEntry): void {}
  visitTrailerSelectEntry(_entry: TrailerSelectEntry): void {}
  visitSendTextMessageEntry(_entry: SendTextMessageEntry): void {}
  /**
   * This entry and its counterpart below only describe the transfer, so the visitor needs its own
   * access to the planning and the buffers.
   */
  visitCopyBufferToPlanningEntry(_entry: CopyBufferToPlanningEntry): void {}
  visitCopyPlanningToBufferEntry(_entry: CopyPlanningToBufferEntry): void {}
  visitLoadTableContentsEntry(_entry: LoadTableContentsEntry): void {}
  visitShowTableContentsEntry(_entry: ShowTableContentsEntry): void {}
  visitSetNextViewEntry(_entry: SetNextViewEntry): void {}
  visitScanNfcEntry(_entry: ScanNfcEntry): void {}
  visitFinishPlanningEntry(_entry: FinishPlanningEntry): void {}
  visitSetDocumentEntry(_entry: SetDocumentEntry): void {}
  visitSetExtraInfoEntry(_entry: SetExtraInfoEntry): void {}
  visitSetHyperlinkEntry(_entry: SetHyperlinkEntry): void {}
  visitSetNextQuestionPathEntry(_entry: SetNextQuestionPathEntry): void {}
  visitSetPalletEntry(_entry: SetPalletEntry): void {}
  visitSetPictureEditEntry(_entry: SetPictureEditEntry): void {}
  visitSetPictureEntry(_entry: SetPictureEntry): void {}
  visitSetProblemEntry(_entry: SetProblemEntry): void {}
  visitSetScanEntry(_entry: SetScanEntry): void {}
  visitSetShareEntry(_entry: SetShareEntry): void {}
  visitSetSignatureEntry(_entry: SetSignatureEntry): void {}
  /**
   * DocumentSessionEntry has its own accept and so arrives here, although it extends
   * LandingPageLinkEntry, for which there is no operation.
   */
  visitDocumentSessionEntry(_entry: DocumentSessionEntry): void {}
  visitScanStateEntry(_entry: ScanStateEntry): void {}
  visitSignatureEntry(_entry: SignatureEntry): void {}
}

/**
 * An alias, so visitors are matched by shape: an object with these methods will do, whether or not
 * it extends IdleEntryVisitor.
 */
export type EntryVisitor = IdleEntryVisitor;

/** The operations of `EntryVisitor`, each with "Async" behind its name and resolving when the visit is done. */
export type EntryVisitorAsync = {
  /**
   * Renames each key and keeps its parameters: visitChoice(_entry: Choice) becomes
   * visitChoiceAsync with the same parameter and a promise as its result. Because the list is
   * derived, a new synchronous operation makes IdleEntryVisitorAsync fail to compile until its
   * twin is added. The reverse is not checked: an extra async method without a synchronous partner
   * compiles.
   */
  [Visit in keyof EntryVisitor as `${Visit}Async`]: (...of: Parameters<EntryVisitor[Visit]>) => Promise<void>;
};

/** `IdleEntryVisitor` for visits that take their time. */
export abstract class IdleEntryVisitorAsync implements EntryVisitorAsync {
  /**
   * An async method with an empty body returns a promise that resolves, so a caller can await
   * acceptAsync for kinds that the visitor ignores. In an async override a thrown error becomes a
   * rejection, which acceptAsync passes on.
   */
  async visitChoiceAsync(_entry: Choice): Promise<void> {}
  async visitVariableChoiceAsync(_entry: VariableChoice): Promise<void> {}
  async visitUnsupportedEntryAsync(_entry: UnsupportedEntry): Promise<void> {}
  async visitSetJobEntryAsync(_entry: SetJobEntry): Promise<void> {}
  async visitSetProductEntryAsync(_entry: SetProductEntry): Promise<void> {}
  async visitAlphaNumericEntryAsync(_entry: AlphaNumericEntry): Promise<void> {}
  async visitNumericEntryAsync(_entry: NumericEntry): Promise<void> {}
  async visitInfoMessageAsync(_entry: InfoMessageEntry): Promise<void> {}
  async visitSetNumberEntryAsync(_entry: SetNumberEntry): Promise<void> {}
  async visitSetStringEntryAsync(_entry: SetStringEntry): Promise<void> {}
  /**
   * Left idle, the two texts are not joined. An override that runs the step should await or return
   * performOperationAsync; otherwise the visit resolves without waiting for the write, and a
   * failure there does not reach the caller.
   */
  async visitAddStringEntryAsync(_entry: AddStringEntry): Promise<void> {}
  async visitConvertEntryAsync(_entry: ConvertEntry): Promise<void> {}
  async visitCopyNumberEntryAsync(_entry: CopyNumberEntry): Promise<void> {}
  async visitCopyStringEntryAsync(_entry: CopyStringEntry): Promise<void> {}
  async visitCopyStringVarEntryAsync(_entry: CopyStringVarEntry): Promise<void> {}
  async visitNumericOperationEntryAsync(_entry: NumericOperationEntry): Promise<void> {}
  async visitStringLengthEntryAsync(_entry: StringLengthEntry): Promise<void> {}
  /**
   * The promise carries no value, so an override has to record the chosen instruction somewhere
   * that its caller can read.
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
}
