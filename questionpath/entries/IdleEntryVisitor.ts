/*
 * Gives visitors an empty method for the kinds of entry that `EntryVisitor` knows, so that a
 * subclass overrides just the ones it needs. Control arrives from the entry: a caller runs
 * `accept(visitor)`, and the entry calls the visit method of its own kind with itself as the
 * argument. A `SetNumberEntry`, for instance, ends up in `visitSetNumberEntry`. A kind that is not
 * overridden lands in an empty body, without an error or a log line. The class holds no state, so
 * one instance can serve many entries.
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
import type { EntryVisitor } from './EntryVisitor';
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

/** Does nothing for any entry; the base of visitors that care about a few kinds. */
export class IdleEntryVisitor implements EntryVisitor {
  /**
   * The name has no "Entry" behind it, as with `visitVariableChoice` and `visitInfoMessage`. An
   * override spelled `visitChoiceEntry` would be a separate method, and this empty one would still
   * run.
   */
  visitChoice(_entry: Choice): void {}
  visitVariableChoice(_entry: VariableChoice): void {}
  /**
   * Unsupported entries pass in silence too, so a visitor that has to report them or stop at them
   * must override this.
   */
  visitUnsupportedEntry(_entry: UnsupportedEntry): void {}
  visitSetJobEntry(_entry: SetJobEntry): void {}
  visitSetProductEntry(_entry: SetProductEntry): void {}
  visitAlphaNumericEntry(_entry: AlphaNumericEntry): void {}
  visitNumericEntry(_entry: NumericEntry): void {}
  visitInfoMessage(_entry: InfoMessageEntry): void {}
  /**
   * Visiting alone stores no number: an override has to call `performOperationAsync` on the entry.
   * `accept` returns void and drops whatever the override returns, so work that must be awaited
   * belongs in an asynchronous visitor.
   */
  visitSetNumberEntry(_entry: SetNumberEntry): void {}
  visitSetStringEntry(_entry: SetStringEntry): void {}
  visitAddStringEntry(_entry: AddStringEntry): void {}
  visitConvertEntry(_entry: ConvertEntry): void {}
  visitCopyNumberEntry(_entry: CopyNumberEntry): void {}
  visitCopyStringEntry(_entry: CopyStringEntry): void {}
  visitCopyStringVarEntry(_entry: CopyStringVarEntry): void {}
  /**
   * The calculation sits in the entry's `performOperationAsync`, so with this empty body the
   * destination buffer is left as it was.
   */
  visitNumericOperationEntry(_entry: NumericOperationEntry): void {}
  visitStringLengthEntry(_entry: StringLengthEntry): void {}
  /**
   * Since neither this method nor `accept` returns a value, a visitor that works out where to go
   * next has to keep the outcome in a field of its own for the caller to read.
   */
  visitCompareAndJumpEntry(_entry: CompareAndJumpEntry): void {}
  visitDecrementAndJumpEntry(_entry: DecrementAndJumpEntry): void {}
  visitCopySystemToBufferEntry(_entry: CopySystemToBufferEntry): void {}
  visitDateTimeEntry(_entry: DateTimeEntry): void {}
  visitDocumentEntry(_entry: DocumentEntry): void {}
  visitPictureEntry(_entry: PictureEntry): void {}
  visitTrailerConnectEntry(_entry: TrailerConnectEntry): void {}
  visitTrailerDisconnectEntry(_entry: TrailerDisconnectEntry): void {}
  visitTrailerSelectEntry(_entry: TrailerSelectEntry): void {}
  /**
   * An override that wants the text gets a promise from `generateTextMessageAsync`, which this
   * synchronous visit cannot wait for.
   */
  visitSendTextMessageEntry(_entry: SendTextMessageEntry): void {}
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
  visitDocumentSessionEntry(_entry: DocumentSessionEntry): void {}
  visitScanStateEntry(_entry: ScanStateEntry): void {}
  /**
   * `implements` checks the methods but supplies none: when `EntryVisitor` gains a required
   * method, this class stops compiling until an empty one is added here.
   */
  visitSignatureEntry(_entry: SignatureEntry): void {}
}
