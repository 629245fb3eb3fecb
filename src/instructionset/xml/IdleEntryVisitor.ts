/*
 * Supplies an empty method for each kind of entry, so that a subclass overrides just those it
 * handles and the rest pass without effect. The class holds no state, and its methods neither
 * return a value nor call each other. Because it implements EntryVisitor, a required method added
 * to that interface makes this class fail to compile until an empty version is added here.
 */
import type {
  AddStringEntry,
  AlphaNumericEntry,
  Choice,
  CompareAndJumpEntry,
  ConvertEntry,
  CopyBufferToPlanningEntry,
  CopyNumberEntry,
  CopyPlanningToBufferEntry,
  CopyStringEntry,
  CopyStringVarEntry,
  CopySystemToBufferEntry,
  DateTimeEntry,
  DecrementAndJumpEntry,
  DocumentEntry,
  DocumentSessionEntry,
  EntryVisitor,
  FinishPlanningEntry,
  InfoMessageEntry,
  LoadTableContentsEntry,
  NumericEntry,
  NumericOperationEntry,
  PictureEntry,
  ScanNfcEntry,
  ScanStateEntry,
  SendTextMessageEntry,
  SetDocumentEntry,
  SetExtraInfoEntry,
  SetHyperlinkEntry,
  SetJobEntry,
  SetNextQuestionPathEntry,
  SetNextViewEntry,
  SetNumberEntry,
  SetPalletEntry,
  SetPictureEditEntry,
  SetPictureEntry,
  SetProblemEntry,
  SetProductEntry,
  SetScanEntry,
  SetShareEntry,
  SetSignatureEntry,
  SetStringEntry,
  ShowTableContentsEntry,
  SignatureEntry,
  StringLengthEntry,
  TrailerConnectEntry,
  TrailerDisconnectEntry,
  TrailerSelectEntry,
  UnsupportedEntry,
  VariableChoice,
} from 'questionpath';

/** Does nothing for any entry; the base of visitors that care about a few kinds. */
export class IdleEntryVisitor implements EntryVisitor {
  /**
   * Choice and VariableChoice have separate methods and neither forwards to the other. A subclass
   * that treats both alike has to override both.
   */
  visitChoice(_entry: Choice): void {}
  visitVariableChoice(_entry: VariableChoice): void {}
  /**
   * An unsupported entry is passed over silently as well. A visitor that must report such entries
   * has to override this method.
   */
  visitUnsupportedEntry(_entry: UnsupportedEntry): void {}
  visitSetJobEntry(_entry: SetJobEntry): void {}
  visitSetProductEntry(_entry: SetProductEntry): void {}
  visitAlphaNumericEntry(_entry: AlphaNumericEntry): void {}
  visitNumericEntry(_entry: NumericEntry): void {}
  /**
   * The name lacks the ending "Entry" that its parameter type has. A subclass method called
   * visitInfoMessageEntry would be a new method beside this one, and the empty one would still be
   * called; the keyword `override` turns such a slip into a compile error.
   */
  visitInfoMessage(_entry: InfoMessageEntry): void {}
  visitSetNumberEntry(_entry: SetNumberEntry): void {}
  visitSetStringEntry(_entry: SetStringEntry): void {}
  visitAddStringEntry(_entry: AddStringEntry): void {}
  visitConvertEntry(_entry: ConvertEntry): void {}
  visitCopyNumberEntry(_entry: CopyNumberEntry): void {}
  /**
   * Copying a string and copying a string variable are separate kinds of entry, so overriding this
   * method does not cover visitCopyStringVarEntry.
   */
  visitCopyStringEntry(_entry: CopyStringEntry): void {}
  visitCopyStringVarEntry(_entry: CopyStringVarEntry): void {}
  visitNumericOperationEntry(_entry: NumericOperationEntry): void {}
  visitStringLengthEntry(_entry: StringLengthEntry): void {}
  visitCompareAndJumpEntry(_entry: CompareAndJumpEntry): void {}
  visitDecrementAndJumpEntry(_entry: DecrementAndJumpEntry): void {}
  visitCopySystemToBufferEntry(_entry: CopySystemToBufferEntry): void {}
  visitDateTimeEntry(_entry: DateTimeEntry): void {}
  visitDocumentEntry(_entry: DocumentEntry): void {}
  visitPictureEntry(_entry: PictureEntry): void {}
  visitTrailerConnectEntry(_entry: TrailerConnectEntry): void {}
  visitTrailerDisconnectEntry(_entry: TrailerDisconnectEntry): void {}
  visitTrailerSelectEntry(_entry: TrailerSelectEntry): void {}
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
   * The leading underscore in the parameter names marks them as deliberately unused, which keeps
   * the compiler's check for unused parameters quiet.
   */
  visitSignatureEntry(_entry: SignatureEntry): void {}
}
