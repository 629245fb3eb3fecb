/*
 * What the app takes from the question-path engine, beside the actions.
 */

export { AnswerHandlerImpl } from './answers/AnswerHandlerImpl';
export { AutomaticAnswerProviderImpl } from './answers/AutomaticAnswerProviderImpl';
export { EntryDataFactory } from './answers/EntryDataFactory';
export { BufferReference } from './buffers/BufferReference';
export type { BufferNotification, BufferObserver } from './buffers/bufferNotifications';
export {
  BufferNotificationType,
  BufferValueRemoved,
  DoubleBufferUpdated,
  IntBufferUpdated,
  StringBufferUpdated,
} from './buffers/bufferNotifications';
export { type ExactNumber, toExactNumber } from './buffers/exactNumber';
export { QuestionPathBuffers } from './buffers/QuestionPathBuffers';
export type {
  AnswerHandler,
  AnswerHandlerCallback,
  AutomaticAnswerProvider,
  BufferProvider,
  PlanningDataProvider,
  QuestionPathFeedbackObserver,
  QuestionPathProvider,
  TextProvider,
} from './collaborators';
export { CopyBufferToPlanningOperation } from './completeoperations/CopyBufferToPlanningOperation';
export { DelayedTextMessage } from './completeoperations/DelayedTextMessage';
export { NextQuestionPath } from './completeoperations/NextQuestionPath';
export { OnQuestionPathCompleteOperation } from './completeoperations/OnQuestionPathCompleteOperation';
export { OnQuestionPathCompleteOperationType } from './completeoperations/OnQuestionPathCompleteOperationType';
export type { OnQuestionPathCompleteOperationVisitor } from './completeoperations/OnQuestionPathCompleteOperationVisitor';
export { PlanningFinished } from './completeoperations/PlanningFinished';
export { SendDocumentsOperation } from './completeoperations/SendDocumentsOperation';
export { SetNextViewOperation } from './completeoperations/SetNextViewOperation';
export { AddStringEntry } from './entries/AddStringEntry';
export { AlphaNumericEntry } from './entries/AlphaNumericEntry';
export { Choice } from './entries/Choice';
export { ChoiceBase } from './entries/ChoiceBase';
export { CompareAndJumpEntry } from './entries/CompareAndJumpEntry';
export { ConvertEntry } from './entries/ConvertEntry';
export { CopyBufferToPlanningEntry } from './entries/CopyBufferToPlanningEntry';
export { CopyNumberEntry } from './entries/CopyNumberEntry';
export { CopyPlanningToBufferEntry } from './entries/CopyPlanningToBufferEntry';
export { CopyStringEntry } from './entries/CopyStringEntry';
export { CopyStringVarEntry } from './entries/CopyStringVarEntry';
export { CopySystemToBufferEntry } from './entries/CopySystemToBufferEntry';
export { DateTimeEntry } from './entries/DateTimeEntry';
export { DecrementAndJumpEntry } from './entries/DecrementAndJumpEntry';
export { DocumentEntry } from './entries/DocumentEntry';
export { DocumentSessionEntry } from './entries/DocumentSessionEntry';
export { Entry } from './entries/Entry';
export { EntryFactory } from './entries/EntryFactory';
export {
  type EntryVisitor,
  type EntryVisitorAsync,
  IdleEntryVisitor,
  IdleEntryVisitorAsync,
} from './entries/EntryVisitor';
export { FinishPlanningEntry } from './entries/FinishPlanningEntry';
export { InfoMessageEntry } from './entries/InfoMessageEntry';
export { InputEntry } from './entries/InputEntry';
export { LandingPageLinkEntry } from './entries/LandingPageLinkEntry';
export { LoadTableContentsEntry } from './entries/LoadTableContentsEntry';
export { NumericEntry } from './entries/NumericEntry';
export { NumericOperationEntry } from './entries/NumericOperationEntry';
export { PictureEntry } from './entries/PictureEntry';
export { ScanNfcEntry } from './entries/ScanNfcEntry';
export { ScanStateEntry } from './entries/ScanStateEntry';
export { SendTextMessageEntry } from './entries/SendTextMessageEntry';
export { SetDocumentEntry } from './entries/SetDocumentEntry';
export { SetExtraInfoEntry } from './entries/SetExtraInfoEntry';
export { SetHyperlinkEntry } from './entries/SetHyperlinkEntry';
export { SetJobEntry } from './entries/SetJobEntry';
export { SetNextQuestionPathEntry } from './entries/SetNextQuestionPathEntry';
export { SetNextViewEntry } from './entries/SetNextViewEntry';
export { SetNumberEntry } from './entries/SetNumberEntry';
export { SetPalletEntry } from './entries/SetPalletEntry';
export { SetPictureEditEntry } from './entries/SetPictureEditEntry';
export { SetPictureEntry } from './entries/SetPictureEntry';
export { SetProblemEntry } from './entries/SetProblemEntry';
export { SetProductEntry } from './entries/SetProductEntry';
export { SetScanEntry } from './entries/SetScanEntry';
export { SetShareEntry } from './entries/SetShareEntry';
export { SetSignatureEntry } from './entries/SetSignatureEntry';
export { SetStringEntry } from './entries/SetStringEntry';
export { ShowTableContentsEntry } from './entries/ShowTableContentsEntry';
export { SignatureEntry } from './entries/SignatureEntry';
export { StringLengthEntry } from './entries/StringLengthEntry';
export { TrailerConnectEntry } from './entries/TrailerConnectEntry';
export { TrailerDisconnectEntry } from './entries/TrailerDisconnectEntry';
export { TrailerSelectEntry } from './entries/TrailerSelectEntry';
export { UnsupportedEntry } from './entries/UnsupportedEntry';
export { VariableChoice } from './entries/VariableChoice';
export { CancelCurrentQuestionPath } from './entrydata/CancelCurrentQuestionPath';
export { DocumentData } from './entrydata/DocumentData';
export { DoubleNumericData } from './entrydata/DoubleNumericData';
export { EmptyData } from './entrydata/EmptyData';
export { EntryData } from './entrydata/EntryData';
export type { EntryDataVisitor } from './entrydata/EntryDataVisitor';
export type { EntryDataVisitorAsync } from './entrydata/EntryDataVisitorAsync';
export { ExtraInfoData } from './entrydata/ExtraInfoData';
export { FormattedTextData, FormattedTextPart } from './entrydata/FormattedTextData';
export { HiddenStringData } from './entrydata/HiddenStringData';
export { IntNumericData } from './entrydata/IntNumericData';
export { JumpData } from './entrydata/JumpData';
export { LinkClickedData } from './entrydata/LinkClickedData';
export { NfcScanData } from './entrydata/NfcScanData';
export { PalletData } from './entrydata/PalletData';
export { PictureEditData } from './entrydata/PictureEditData';
export { ProblemData } from './entrydata/ProblemData';
export { ScanData } from './entrydata/ScanData';
export { SelectedChoice } from './entrydata/SelectedChoice';
export { SelectedJob } from './entrydata/SelectedJob';
export { SelectedProduct } from './entrydata/SelectedProduct';
export { SetPictureData } from './entrydata/SetPictureData';
export { SignatureData } from './entrydata/SignatureData';
export { StcData } from './entrydata/StcData';
export { StringData } from './entrydata/StringData';
export {
  HiddenStringDataVisitor,
  NfcScanDataVisitor,
  NumericDataVisitor,
  PictureEditDataVisitor,
  SelectedChoiceVisitor,
  SetDocumentDataVisitor,
  StringUserInputVisitor,
  TrailerSelectionVisitor,
} from './entrydata/singleKindVisitors';
export { TrailerSelection } from './entrydata/TrailerSelection';
export { ActionType } from './enumerations/ActionType';
export { EntryDataType } from './enumerations/EntryDataType';
export {
  FontStyleType,
  InfoMessageType,
  LandingPageLinkType,
  NfcScanType,
  SelectMethodType,
  SystemParameterType,
  TextMessageSendType,
  TrailerCouplingType,
  VisualizationType,
} from './enumerations/entryOptions';
export {
  BufferType,
  InstructionType,
  KeyboardType,
  NumericCompareType,
  NumericOperationType,
  PlanningColumnIdType,
  PlanningLevelType,
} from './enumerations/instructionSetFormat';
export { ModuleViewPropertyType, ModuleViewType } from './enumerations/ModuleViewType';
export { QuestionPathType } from './enumerations/QuestionPathType';
export { ReportType, ReportTypeInstruction } from './enumerations/ReportType';
export { ChoiceDetailFormItem } from './forms/ChoiceDetailFormItem';
export { DocumentScanForm } from './forms/DocumentScanForm';
export { ExtraInfo, ExtraInfoForm } from './forms/ExtraInfoForm';
export { DocumentFormData } from './forms/formdata/DocumentFormData';
export { ExtraInfoFormDataItem } from './forms/formdata/ExtraInfoFormDataItem';
export { PictureFormData } from './forms/formdata/PictureFormData';
export { ProblemFormDataItem } from './forms/formdata/ProblemFormDataItem';
export { ProductScanData } from './forms/formdata/ProductScanData';
export {
  NormalPalletFormDataItem,
  PalletInfoFormDataItem,
  PalletType,
  SpecialPalletFormDataItem,
  SpecialPalletItemData,
} from './forms/formdata/palletFormData';
export { SignatureFormData } from './forms/formdata/SignatureFormData';
export { PalletInfo } from './forms/PalletInfo';
export { PalletInfoForm } from './forms/PalletInfoForm';
export { PictureForm } from './forms/PictureForm';
export { Problem, ProblemForm } from './forms/ProblemForm';
export { ProductScan, ProductScanForm, ProductScanType } from './forms/ProductScanForm';
export {
  allItems,
  FieldType,
  FormDataItem,
  FormFeatureType,
  QuestionPathForm,
} from './forms/QuestionPathForm';
export { QuestionPathFormBuilder } from './forms/QuestionPathFormBuilder';
export {
  QuestionPathFormFeedback,
  QuestionPathFormFeedbackEntered,
  type QuestionPathFormFeedbackObserver,
} from './forms/QuestionPathFormFeedback';
export { QuestionPathFormFeedbackTracker } from './forms/QuestionPathFormFeedbackTracker';
export { QuestionPathForms } from './forms/QuestionPathForms';
export { SignatureForm } from './forms/SignatureForm';
export type { QuestionPathNotification } from './notifications';
export {
  HandleQuestionPathCompleteOperations,
  NotificationType,
  QuestionPathCanceledData,
  QuestionPathCompleted,
  QuestionPathCompletedReason,
  QuestionPathFeedback,
  QuestionPathFeedbackEntered,
  QuestionPathFeedbackRemoved,
  QuestionPathFeedbackUpdated,
  QuestionPathNextQuestionReady,
} from './notifications';
export { QuestionPathTraverser } from './traverser/QuestionPathTraverser';
export { ArrayUtility } from './utilities/ArrayUtility';
export { DateTimeRegexUtility, matchesWhole } from './utilities/DateTimeRegexUtility';
export {
  ChoiceDetail,
  ChoiceDetailBase,
  ScanStateChoiceDetail,
  VariableChoiceDetail,
} from './values/choiceDetails';
export {
  Mask,
  MessagePart,
  ModuleViewData,
  NextQuestionPathAction,
  NumericCompare,
  SearchArgument,
  StcOther,
  TextPart,
} from './values/entryValues';
export { InstructionReference } from './values/InstructionReference';
export { PlanningContextProxy } from './values/PlanningContextProxy';
export { QuestionPathImpl } from './values/QuestionPathImpl';
