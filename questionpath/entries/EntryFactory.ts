/*
 * Turns an instruction type and an id into a new entry whose remaining fields still have their
 * defaults. Two tables divide the types between them: entryClasses holds classes that need only an
 * id, and otherEntries holds functions for the rest, with undefined for types that have no entry.
 * createEntry looks in the first table and falls back to the second. Because entryClasses requires
 * exactly the types that otherEntries does not list, a new instruction type must be put in one of
 * them before the code compiles.
 */
import { InstructionType } from '../enumerations/instructionSetFormat';
import { AddStringEntry } from './AddStringEntry';
import { AlphaNumericEntry } from './AlphaNumericEntry';
import { Choice } from './Choice';
import { CompareAndJumpEntry } from './CompareAndJumpEntry';
import { ConvertEntry } from './ConvertEntry';
import { CopyBufferToPlanningEntry } from './CopyBufferToPlanningEntry';
import { CopyNumberEntry } from './CopyNumberEntry';
import { CopyPlanningToBufferEntry } from './CopyPlanningToBufferEntry';
import { CopyStringEntry } from './CopyStringEntry';
import { CopyStringVarEntry } from './CopyStringVarEntry';
import { CopySystemToBufferEntry } from './CopySystemToBufferEntry';
import { DateTimeEntry } from './DateTimeEntry';
import { DecrementAndJumpEntry } from './DecrementAndJumpEntry';
import { DocumentEntry } from './DocumentEntry';
import { DocumentSessionEntry } from './DocumentSessionEntry';
import type { Entry } from './Entry';
import { FinishPlanningEntry } from './FinishPlanningEntry';
import { InfoMessageEntry } from './InfoMessageEntry';
import { LoadTableContentsEntry } from './LoadTableContentsEntry';
import { NumericEntry } from './NumericEntry';
import { NumericOperationEntry } from './NumericOperationEntry';
import { PictureEntry } from './PictureEntry';
import { ScanNfcEntry } from './ScanNfcEntry';
import { ScanStateEntry } from './ScanStateEntry';
import { SendTextMessageEntry } from './SendTextMessageEntry';
import { SetDocumentEntry } from './SetDocumentEntry';
import { SetExtraInfoEntry } from './SetExtraInfoEntry';
import { SetHyperlinkEntry } from './SetHyperlinkEntry';
import { SetJobEntry } from './SetJobEntry';
import { SetNextQuestionPathEntry } from './SetNextQuestionPathEntry';
import { SetNextViewEntry } from './SetNextViewEntry';
import { SetNumberEntry } from './SetNumberEntry';
import { SetPalletEntry } from './SetPalletEntry';
import { SetPictureEditEntry } from './SetPictureEditEntry';
import { SetPictureEntry } from './SetPictureEntry';
import { SetProblemEntry } from './SetProblemEntry';
import { SetProductEntry } from './SetProductEntry';
import { SetScanEntry } from './SetScanEntry';
import { SetShareEntry } from './SetShareEntry';
import { SetSignatureEntry } from './SetSignatureEntry';
import { SetStringEntry } from './SetStringEntry';
import { ShowTableContentsEntry } from './ShowTableContentsEntry';
import { SignatureEntry } from './SignatureEntry';
import { StringLengthEntry } from './StringLengthEntry';
import { TrailerConnectEntry } from './TrailerConnectEntry';
import { TrailerDisconnectEntry } from './TrailerDisconnectEntry';
import { TrailerSelectEntry } from './TrailerSelectEntry';
import { UnsupportedEntry } from './UnsupportedEntry';
import { VariableChoice } from './VariableChoice';

/**
 * A class that can be built from an id alone. It names its instruction type in its own
 * constructor, and the compiler does not compare that with the key under which the class is
 * listed: a class in the wrong row would compile and give entries of another type. The test of
 * this factory catches it by checking instructionType for each key.
 */
type EntryClass = new (id: number) => Entry;

/** Kinds that this app knows and passes over. */
const unsupported = (instructionType: InstructionType) => (id: number) =>
  new UnsupportedEntry(instructionType, id);

/** Kinds that need more than their id, and kinds without an entry. */
const otherEntries = {
  // Choice also needs isRecursive, so it does not fit EntryClass and gets a function instead. The
  // flag is a public field and starts as false here.
  [InstructionType.Choice]: (id: number) => new Choice(id, false),
  // Listed apart from Choice because it has a class and a visit of its own, though it is built
  // with the same two arguments.
  [InstructionType.ChoiceVar]: (id: number) => new VariableChoice(id, false),
  [InstructionType.STCRecursive]: unsupported(InstructionType.STCRecursive),
  [InstructionType.VariableList]: unsupported(InstructionType.VariableList),
  [InstructionType.SetNavigationPreview]: unsupported(InstructionType.SetNavigationPreview),
  [InstructionType.RegisterAllowance]: unsupported(InstructionType.RegisterAllowance),
  [InstructionType.PauseTrip]: unsupported(InstructionType.PauseTrip),
  [InstructionType.Mute]: unsupported(InstructionType.Mute),
  [InstructionType.Unknown]: undefined,
  [InstructionType.LoadQuestionPath]: undefined,
  [InstructionType.LoadActivity]: undefined,
  [InstructionType.LoadRegistration]: undefined,
};

/** All other kinds. A kind that is missing here is a type error: the driver would never be asked its questions. */
const entryClasses: Readonly<Record<Exclude<InstructionType, keyof typeof otherEntries>, EntryClass>> = {
  [InstructionType.AlphaNumeric]: AlphaNumericEntry,
  [InstructionType.Numeric]: NumericEntry,
  [InstructionType.DateTime]: DateTimeEntry,
  [InstructionType.ScanNFC]: ScanNfcEntry,
  [InstructionType.SetDocDocscan]: DocumentEntry,
  [InstructionType.SetDocPicture]: PictureEntry,
  [InstructionType.SetPictureEdit]: SetPictureEditEntry,
  [InstructionType.DocumentSession]: DocumentSessionEntry,
  [InstructionType.Signature]: SignatureEntry,
  [InstructionType.SetDocument]: SetDocumentEntry,
  [InstructionType.SetExtraInfo]: SetExtraInfoEntry,
  [InstructionType.SetHyperlink]: SetHyperlinkEntry,
  [InstructionType.SetPallet]: SetPalletEntry,
  [InstructionType.SetPicture]: SetPictureEntry,
  [InstructionType.SetProblem]: SetProblemEntry,
  [InstructionType.SetScan]: SetScanEntry,
  [InstructionType.SetShare]: SetShareEntry,
  [InstructionType.SetSignature]: SetSignatureEntry,
  [InstructionType.SetJob]: SetJobEntry,
  [InstructionType.SetProduct]: SetProductEntry,
  [InstructionType.LTC]: LoadTableContentsEntry,
  [InstructionType.STC]: ShowTableContentsEntry,
  [InstructionType.FinishPlanning]: FinishPlanningEntry,
  [InstructionType.CopyPlanningToBuffer]: CopyPlanningToBufferEntry,
  [InstructionType.CopyBufferToPlanning]: CopyBufferToPlanningEntry,
  [InstructionType.CompareAndJump]: CompareAndJumpEntry,
  [InstructionType.DecrementAndJump]: DecrementAndJumpEntry,
  [InstructionType.SetNextQP]: SetNextQuestionPathEntry,
  [InstructionType.SetNextView]: SetNextViewEntry,
  [InstructionType.InfoMessage]: InfoMessageEntry,
  [InstructionType.TrailerSelect]: TrailerSelectEntry,
  [InstructionType.TrailerConnect]: TrailerConnectEntry,
  [InstructionType.TrailerDisconnect]: TrailerDisconnectEntry,
  [InstructionType.AddString]: AddStringEntry,
  [InstructionType.Convert]: ConvertEntry,
  [InstructionType.CopyNumber]: CopyNumberEntry,
  [InstructionType.CopyString]: CopyStringEntry,
  [InstructionType.CopyStringVar]: CopyStringVarEntry,
  [InstructionType.NumericOperation]: NumericOperationEntry,
  [InstructionType.SetNumber]: SetNumberEntry,
  [InstructionType.SetString]: SetStringEntry,
  [InstructionType.StringLen]: StringLengthEntry,
  [InstructionType.CopySystemToBuffer]: CopySystemToBufferEntry,
  [InstructionType.SendTextMessage]: SendTextMessageEntry,
  [InstructionType.ScanState]: ScanStateEntry,
};

/**
 * Keeps no state: two calls with the same type and id give two separate entries. The id is handed
 * on without a check for range or duplicates, so keeping ids unique is up to the caller.
 */
export class EntryFactory {
  /** A new, empty entry of the kind, or nothing when the kind is no entry. */
  static createEntry(instructionType: InstructionType, id: number): Entry | undefined {
    // A type listed in otherEntries has no key here; Partial makes the compiler admit that the
    // result may be undefined, which the next line tests. For id 12, AddString finds its class and
    // gives new AddStringEntry(12), while Choice finds nothing and goes on to the second table,
    // which gives new Choice(12, false). The constant shares its name with the type EntryClass
    // without a clash, since types and values have separate names.
    const { [instructionType]: EntryClass }: Partial<Record<InstructionType, EntryClass>> = entryClasses;
    return EntryClass ? new EntryClass(id) : EntryFactory.createEntryFactoryForOthers(instructionType, id);
  }

  /**
   * The second step of createEntry, which returns the entry itself and not a factory. It does not
   * look back at entryClasses, so calling it directly with a type such as AddString gives
   * undefined.
   */
  static createEntryFactoryForOthers(instructionType: InstructionType, id: number): Entry | undefined {
    // The cast satisfies the compiler but guarantees nothing at run time, so the optional call
    // covers two cases: Unknown has a key that holds undefined, and 999 has no key. Both give
    // undefined instead of an exception. Mute, by contrast, finds a function and gives an
    // UnsupportedEntry that remembers the type Mute.
    return otherEntries[instructionType as keyof typeof otherEntries]?.(id);
  }
}
