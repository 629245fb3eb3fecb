import {
  type AddStringEntry,
  type AlphaNumericEntry,
  BufferReference,
  BufferType,
  type Choice,
  type CompareAndJumpEntry,
  type ConvertEntry,
  type CopyBufferToPlanningEntry,
  type CopyNumberEntry,
  type CopyPlanningToBufferEntry,
  type CopyStringEntry,
  type CopyStringVarEntry,
  type CopySystemToBufferEntry,
  type DateTimeEntry,
  type DecrementAndJumpEntry,
  type DocumentEntry,
  type DocumentSessionEntry,
  type Entry,
  type EntryVisitor,
  type FinishPlanningEntry,
  type InfoMessageEntry,
  type InputEntry,
  InstructionReference,
  type LandingPageLinkEntry,
  LandingPageLinkType,
  type LoadTableContentsEntry,
  Mask,
  NextQuestionPathAction,
  NumericCompare,
  type NumericEntry,
  type NumericOperationEntry,
  type PictureEntry,
  type ScanNfcEntry,
  type ScanStateEntry,
  SearchArgument,
  SelectMethodType,
  type SendTextMessageEntry,
  type SetDocumentEntry,
  type SetExtraInfoEntry,
  type SetHyperlinkEntry,
  type SetJobEntry,
  type SetNextQuestionPathEntry,
  type SetNextViewEntry,
  type SetNumberEntry,
  type SetPalletEntry,
  type SetPictureEditEntry,
  type SetPictureEntry,
  type SetProblemEntry,
  type SetProductEntry,
  type SetScanEntry,
  type SetShareEntry,
  type SetSignatureEntry,
  type SetStringEntry,
  type ShowTableContentsEntry,
  type SignatureEntry,
  StcOther,
  type StringLengthEntry,
  type TrailerConnectEntry,
  type TrailerDisconnectEntry,
  type TrailerSelectEntry,
  type UnsupportedEntry,
  type VariableChoice,
} from 'questionpath';
import { InstructionSetXmlParserHelper } from '../xml/InstructionSetXmlParserHelper';
import { instructionSetXmlTags as tags } from '../xml/instructionSetXmlTags';
import { EntryPropertyType as Code } from './EntryPropertyType';

/**
 * Fills the visited entry from its rows of `IS_EntryDetail`, given as values by property code. What
 * `EntryPropertyValueCollector` writes, this reads back; a missing row gives the property's default.
 */
export class EntryPropertyPopulator implements EntryVisitor {
  constructor(private readonly properties?: ReadonlyMap<number, string>) {}

  visitAlphaNumericEntry(entry: AlphaNumericEntry): void {
    this.readInputEntryProperties(entry);
    this.setMod97(entry);
    this.setScan(entry);
    this.setTextMask(entry);
    this.setKeyboard(entry);
    entry.trailerCoupling = this.getNumber(Code.TRAILER_COUPLING_TYPE);
  }

  visitNumericEntry(entry: NumericEntry): void {
    this.readInputEntryProperties(entry);
    this.setMod97(entry);
    this.setScan(entry);
    entry.canBeZero = this.getBoolean(Code.CAN_BE_ZERO);
    entry.canBeNegative = this.getBoolean(Code.CAN_BE_NEGATIVE);
    entry.numbers = this.getNumber(Code.NUMERIC_NUMBERS);
    entry.decimals = this.getNumber(Code.NUMERIC_DECIMALS);
    const compareBuffer = this.getBufferReference(Code.COMPARE_BUFFER_INDEX, Code.COMPARE_BUFFER_TYPE);
    if (compareBuffer) {
      entry.numericCompare = new NumericCompare(this.getNumber(Code.COMPARE_TYPE), compareBuffer);
    }
  }

  visitDateTimeEntry(entry: DateTimeEntry): void {
    this.readInputEntryProperties(entry);
    this.setMod97(entry);
    this.setTextMask(entry);
    entry.proposeTimeInActivity = this.getBoolean(Code.PROPOSE_TIME_IN_ACTIVITY);
    entry.proposeCurrentTime = this.getBoolean(Code.PROPOSE_CURRENT);
  }

  /** The options of a choice have a table of their own. */
  visitChoice(entry: Choice | VariableChoice | ScanStateEntry): void {
    this.readInputEntryProperties(entry);
    entry.isRecursive = this.getBoolean(Code.RECURSIVE);
    entry.reportType = this.getNumber(Code.REPORT_TYPE);
  }

  visitVariableChoice(entry: VariableChoice): void {
    this.visitChoice(entry);
  }

  visitScanStateEntry(entry: ScanStateEntry): void {
    this.visitChoice(entry);
  }

  visitAddStringEntry(entry: AddStringEntry): void {
    this.fillReportTypeInstruction(entry);
    entry.source1BufferIndex = this.getNumber(Code.SOURCE_1_BUFFER_INDEX);
    entry.source2BufferIndex = this.getNumber(Code.SOURCE_2_BUFFER_INDEX);
    entry.destinationBufferIndex = this.getNumber(Code.DESTINATION_BUFFER_INDEX);
  }

  visitConvertEntry(entry: ConvertEntry | CopyNumberEntry): void {
    this.fillReportTypeInstruction(entry);
    this.setSourceBuffer(entry);
    this.setDestinationBuffer(entry);
  }

  visitCopyNumberEntry(entry: CopyNumberEntry): void {
    this.visitConvertEntry(entry);
  }

  visitCopyStringEntry(entry: CopyStringEntry): void {
    this.fillReportTypeInstruction(entry);
    entry.sourceBufferIndex = this.getNumber(Code.SOURCE_1_BUFFER_INDEX);
    entry.destinationBufferIndex = this.getNumber(Code.DESTINATION_BUFFER_INDEX);
    entry.startIndex = this.getNumber(Code.START_INDEX);
    entry.length = this.getNumber(Code.LENGTH);
  }

  visitCopyStringVarEntry(entry: CopyStringVarEntry): void {
    this.fillReportTypeInstruction(entry);
    entry.sourceBufferIndex = this.getNumber(Code.SOURCE_1_BUFFER_INDEX);
    entry.destinationBufferIndex = this.getNumber(Code.DESTINATION_BUFFER_INDEX);
    entry.startIndexBufferIndex = this.getNumber(Code.START_INDEX_BUFFER_INDEX);
    entry.lengthBufferIndex = this.getNumber(Code.LENGTH_BUFFER_INDEX);
  }

  visitSetStringEntry(entry: SetStringEntry): void {
    this.fillReportTypeInstruction(entry);
    entry.stringTextId = this.getNumber(Code.TEXT_ID);
    entry.destinationBufferIndex = this.getNumber(Code.DESTINATION_BUFFER_INDEX);
    entry.startIndex = this.getNumber(Code.START_INDEX);
    entry.length = this.getNumber(Code.LENGTH);
  }

  visitStringLengthEntry(entry: StringLengthEntry): void {
    this.fillReportTypeInstruction(entry);
    entry.sourceBufferIndex = this.getNumber(Code.SOURCE_1_BUFFER_INDEX);
    this.setDestinationBuffer(entry);
  }

  visitSetNumberEntry(entry: SetNumberEntry): void {
    this.fillReportTypeInstruction(entry);
    entry.value = this.getNumber(Code.NUMERIC_VALUE);
    this.setDestinationBuffer(entry);
  }

  visitNumericOperationEntry(entry: NumericOperationEntry): void {
    this.fillReportTypeInstruction(entry);
    entry.operationType = this.getNumber(Code.OPERATION_TYPE);
    entry.firstOperandBuffer = this.getBufferReference(Code.SOURCE_1_BUFFER_INDEX, Code.SOURCE_1_BUFFER_TYPE);
    entry.secondOperandBuffer = this.getBufferReference(
      Code.SOURCE_2_BUFFER_INDEX,
      Code.SOURCE_2_BUFFER_TYPE,
    );
    this.setDestinationBuffer(entry);
  }

  visitCopySystemToBufferEntry(entry: CopySystemToBufferEntry): void {
    this.fillReportTypeInstruction(entry);
    entry.systemParameter = this.getNumber(Code.SYSTEM_PARAMETER_TYPE);
    this.setDestinationBuffer(entry);
  }

  visitCopyPlanningToBufferEntry(entry: CopyPlanningToBufferEntry): void {
    this.fillReportTypeInstruction(entry);
    entry.planningLevel = this.getPlanningLevelType();
    entry.columnIdType = this.getNumber(Code.PLANNING_COLUMN_ID_TYPE);
    this.setDestinationBuffer(entry);
    entry.commentPartId = this.getNumber(Code.COMMENT_PART_ID);
    entry.usedDelimiter = this.getString(Code.DELIMITER);
  }

  visitCopyBufferToPlanningEntry(entry: CopyBufferToPlanningEntry): void {
    this.fillReportTypeInstruction(entry);
    entry.fixedTextId = this.getNumber(Code.FIXED_TEXT_ID);
    this.setSourceBuffer(entry);
    entry.planningLevel = this.getPlanningLevelType();
    entry.columnIdType = this.getNumber(Code.PLANNING_COLUMN_ID_TYPE);
  }

  visitCompareAndJumpEntry(entry: CompareAndJumpEntry): void {
    this.fillReportTypeInstruction(entry);
    entry.compareType = this.getNumber(Code.COMPARE_TYPE);
    entry.compareValue = this.getString(Code.COMPARE_VALUE);
    this.setSourceBuffer(entry);
    entry.compareBuffer = this.getBufferReference(Code.COMPARE_BUFFER_INDEX, Code.COMPARE_BUFFER_TYPE);
    this.setQuestionPathJump(entry);
  }

  visitDecrementAndJumpEntry(entry: DecrementAndJumpEntry): void {
    this.fillReportTypeInstruction(entry);
    this.setSourceBuffer(entry);
    this.setQuestionPathJump(entry);
  }

  /** An entry without a next action comes back with the action 0 of type 0. */
  visitSetNextQuestionPathEntry(entry: SetNextQuestionPathEntry): void {
    this.fillReportTypeInstruction(entry);
    entry.nextAction = new NextQuestionPathAction(
      this.getNumber(Code.NEXT_QP_ACTION_ID),
      this.getNumber(Code.NEXT_QP_ACTION_TYPE),
    );
    entry.cancelCurrentQuestionPath = this.getBoolean(Code.CANCEL_CURRENT_QP);
  }

  visitSetNextViewEntry(entry: SetNextViewEntry): void {
    this.fillReportTypeInstruction(entry);
    entry.viewType = this.getNumber(Code.VIEW);
  }

  visitLoadTableContentsEntry(entry: LoadTableContentsEntry): void {
    this.fillReportTypeInstruction(entry);
    entry.planningLevelType = this.getPlanningLevelType();
    entry.parentPlanningLevel = this.getNumber(Code.PLANNING_PARENT_LEVEL);
    entry.loadFinished = this.getBoolean(Code.LOAD_FINISHED);
    entry.actionIdBased = this.getNumber(Code.ACTION_ID_BASED);
    entry.startActionBased = this.getBoolean(Code.START_ACTION_BASED);
    entry.endActionBased = this.getBoolean(Code.END_ACTION_BASED);
    entry.clearBuffer = this.getBoolean(Code.CLEAR_BUFFER);
    entry.searchArguments = this.getSearchArguments();
    entry.resultCountStore = this.getBufferReference(
      Code.RESULT_COUNT_STORE_INDEX,
      Code.RESULT_COUNT_STORE_TYPE,
    );
  }

  visitShowTableContentsEntry(entry: ShowTableContentsEntry): void {
    this.fillReportTypeInstruction(entry);
    entry.loadTableContentReferences = this.getNumberArray(this.getString(Code.LTC_REFERENCES));
    const textId = this.getNumber(Code.OTHER_TEXT_ID, -1);
    const mask = this.getTextMask();
    const otherReference = this.getInstructionReference(Code.OTHER_TYPE, Code.OTHER_ID);
    if (textId > 0 || mask || otherReference) entry.onOther = new StcOther(textId, mask, otherReference);
    entry.checkOffTemporary = this.getBoolean(Code.CHECKOFF_TEMPORARY);
    entry.showCheckedOff = this.getBoolean(Code.SHOW_CHECKED_OFF);
    entry.startRecord = this.getBoolean(Code.START_RECORD);
    entry.onSelect = this.getInstructionReference(
      Code.INSTRUCTION_REFERENCE_TYPE,
      Code.INSTRUCTION_REFERENCE_ID,
    );
    entry.onDescription = this.getInstructionReference(
      Code.ON_OTHER_DESCRIPTION_TYPE,
      Code.ON_OTHER_DESCRIPTION_ID,
    );
    entry.displayOther = this.getBoolean(Code.DISPLAY_OTHER);
    entry.buffer = this.getBufferReference(Code.STORAGE_BUFFER_INDEX, Code.STORAGE_BUFFER_TYPE);
    entry.checkMaxTime = this.getBoolean(Code.CHECK_MAX_TIME);
  }

  visitFinishPlanningEntry(entry: FinishPlanningEntry): void {
    this.fillReportTypeInstruction(entry);
    entry.planningLevel = this.getPlanningLevelType();
    entry.finishCurrentSelected = this.getBoolean(Code.FINISH_CURRENT_SELECTED);
    entry.finishTemporaryFinishedItems = this.getBoolean(Code.FINISH_TEMPORARY_FINISHED);
  }

  visitSetJobEntry(entry: SetJobEntry | SetProductEntry): void {
    this.fillReportTypeInstruction(entry);
    entry.isRecursive = this.getBoolean(Code.RECURSIVE);
    entry.onSelect = this.getInstructionReference(
      Code.INSTRUCTION_REFERENCE_TYPE,
      Code.INSTRUCTION_REFERENCE_ID,
    );
    entry.amountOfCommentLines = this.getNumber(Code.COMMENT_LINES_AMOUNT);
  }

  visitSetProductEntry(entry: SetProductEntry): void {
    this.visitSetJobEntry(entry);
  }

  visitInfoMessage(entry: InfoMessageEntry): void {
    const { getTextParts } = InstructionSetXmlParserHelper;
    this.fillReportTypeInstruction(entry);
    entry.type = this.getNumber(Code.INFO_MESSAGE_TYPE);
    entry.visualization = this.getNumber(Code.INFO_MESSAGE_VISUALIZATION);
    entry.titleParts = getTextParts(tags.XML_MESSAGE_TITLE_PART, this.getString(Code.TEXT_PARTS_TITLE, ''));
    entry.bodyParts = getTextParts(tags.XML_MESSAGE_BODY_PART, this.getString(Code.TEXT_PARTS_BODY, ''));
  }

  visitSendTextMessageEntry(entry: SendTextMessageEntry): void {
    this.fillReportTypeInstruction(entry);
    entry.sendType = this.getNumber(Code.SEND_METHOD);
    entry.messageParts = InstructionSetXmlParserHelper.getMessageParts(
      this.getString(Code.TEXT_PARTS_MESSAGE, ''),
    );
  }

  visitSetDocumentEntry(entry: SetDocumentEntry | SetExtraInfoEntry | SetProblemEntry): void {
    this.readBaseSetEntryProperties(entry);
    entry.singleItemId = this.getNumber(Code.SINGLE_ITEM_ID, -1);
    this.setDisplayBuffer(entry);
  }

  visitSetExtraInfoEntry(entry: SetExtraInfoEntry): void {
    this.visitSetDocumentEntry(entry);
  }

  visitSetProblemEntry(entry: SetProblemEntry): void {
    this.visitSetDocumentEntry(entry);
  }

  visitSetPalletEntry(entry: SetPalletEntry): void {
    this.readBaseSetEntryProperties(entry);
    entry.singleItemId = this.getNumber(Code.SINGLE_ITEM_ID, -1);
    entry.displayFromStorageLoad = this.getBufferReference(
      Code.DISPLAY_BUFFER_INDEX_LOAD,
      Code.DISPLAY_BUFFER_TYPE_LOAD,
    );
    entry.displayFromStorageUnload = this.getBufferReference(
      Code.DISPLAY_BUFFER_INDEX_UNLOAD,
      Code.DISPLAY_BUFFER_TYPE_UNLOAD,
    );
  }

  visitSetPictureEntry(entry: SetPictureEntry): void {
    this.readBaseSetEntryProperties(entry);
    this.setDisplayBuffer(entry);
  }

  visitSetHyperlinkEntry(entry: SetHyperlinkEntry | SetShareEntry): void {
    this.readBaseSetEntryProperties(entry);
    entry.singleItemId = this.getNumber(Code.SINGLE_ITEM_ID, -1);
    entry.selectMethod = this.getNumber(Code.SELECT_METHOD, SelectMethodType.Optional);
  }

  visitSetShareEntry(entry: SetShareEntry): void {
    this.visitSetHyperlinkEntry(entry);
  }

  visitSetScanEntry(entry: SetScanEntry): void {
    this.readBaseSetEntryProperties(entry);
  }

  visitSetSignatureEntry(entry: SetSignatureEntry): void {
    this.readBaseSetEntryProperties(entry);
  }

  visitDocumentSessionEntry(entry: DocumentSessionEntry): void {
    this.fillReportTypeInstruction(entry);
    entry.reportType = this.getNumber(Code.REPORT_TYPE);
    this.setInstructionReference(entry);
    entry.selectMethod = this.getNumber(Code.SELECT_METHOD);
    entry.planningLevel = this.getPlanningLevelType();
  }

  visitSignatureEntry(entry: SignatureEntry): void {
    this.fillReportTypeInstruction(entry);
    this.setInstructionReference(entry);
  }

  visitDocumentEntry(entry: DocumentEntry | SetPictureEditEntry): void {
    this.fillReportTypeInstruction(entry);
    entry.singleItemId = this.getNumber(Code.SINGLE_ITEM_ID, -1);
    this.setDisplayBuffer(entry);
  }

  visitSetPictureEditEntry(entry: SetPictureEditEntry): void {
    this.visitDocumentEntry(entry);
  }

  visitPictureEntry(entry: PictureEntry): void {
    this.fillReportTypeInstruction(entry);
    this.setDisplayBuffer(entry);
  }

  visitScanNfcEntry(entry: ScanNfcEntry): void {
    this.fillReportTypeInstruction(entry);
    entry.storeScanCount = this.getBufferReference(
      Code.STORE_SCAN_COUNT_BUFFER_INDEX,
      Code.STORE_SCAN_COUNT_BUFFER_TYPE,
    );
    entry.storeScans = this.getBufferReference(Code.STORE_SCANS_BUFFER_INDEX, Code.STORE_SCANS_BUFFER_TYPE);
    this.setScanNfcType(entry);
    this.setTextMask(entry);
  }

  visitTrailerSelectEntry(entry: TrailerSelectEntry): void {
    this.fillReportTypeInstruction(entry);
    this.setDestinationBuffer(entry);
    entry.onSelect = this.getInstructionReference(
      Code.INSTRUCTION_REFERENCE_TYPE,
      Code.INSTRUCTION_REFERENCE_ID,
    );
    entry.onOther = this.getInstructionReference(Code.OTHER_TYPE, Code.OTHER_ID);
  }

  visitTrailerConnectEntry(entry: TrailerConnectEntry): void {
    this.fillReportTypeInstruction(entry);
    this.setSourceBuffer(entry);
  }

  visitTrailerDisconnectEntry(entry: TrailerDisconnectEntry): void {
    this.fillReportTypeInstruction(entry);
  }

  visitUnsupportedEntry(_entry: UnsupportedEntry): void {}

  getString(code: Code): string | undefined;
  getString(code: Code, fallback: string): string;
  getString(code: Code, fallback?: string): string | undefined {
    return this.properties?.get(code) ?? fallback;
  }

  /** Only the value of a set-number entry can have a fraction. */
  getNumber(code: Code, fallback = 0): number {
    const text = this.getString(code);
    if (!text) return fallback;
    return code === Code.NUMERIC_VALUE ? Number.parseFloat(text) : Number.parseInt(text, 10);
  }

  getBoolean(code: Code): boolean {
    return this.getString(code) === '1';
  }

  getNumberArray(text: string | undefined): number[] {
    return text ? text.split(',').map((number) => Number.parseInt(number, 10)) : [];
  }

  getBufferReference(indexCode: Code, typeCode: Code): BufferReference | undefined {
    const type = this.getNumber(typeCode, -1);
    const isKnown = type === BufferType.Int || type === BufferType.Double || type === BufferType.String;
    return isKnown ? new BufferReference(this.getNumber(indexCode), type) : undefined;
  }

  getInstructionReference(typeCode: Code, idCode: Code): InstructionReference | undefined {
    const type = this.getNumber(typeCode, -1);
    return type > 0 ? new InstructionReference(type, this.getNumber(idCode), 0) : undefined;
  }

  getTextMask(): Mask | undefined {
    const textId = this.getNumber(Code.HINT_TEXT_ID);
    const regex = this.getString(Code.REGEX_MASK);
    return textId > 0 || regex ? new Mask(textId, regex) : undefined;
  }

  getSearchArguments(): SearchArgument[] {
    const text = this.getString(Code.SEARCH_ARGUMENTS);
    if (!text) return [];
    return (JSON.parse(text) as SearchArgument[]).map(
      ({ column, storage, compareType }) =>
        new SearchArgument(column, storage && new BufferReference(storage.index, storage.type), compareType),
    );
  }

  getPlanningLevelType(): number {
    return this.getNumber(Code.PLANNING_LEVEL);
  }

  fillReportTypeInstruction(entry: Entry): void {
    entry.reportTypeInstruction = this.getNumber(Code.REPORT_TYPE_INSTRUCTION);
  }

  readInputEntryProperties(entry: InputEntry): void {
    this.fillReportTypeInstruction(entry);
    entry.storage = this.getBufferReference(Code.STORAGE_BUFFER_INDEX, Code.STORAGE_BUFFER_TYPE);
    this.setDisplayBuffer(entry);
    entry.planningLevel = this.getPlanningLevelType();
  }

  readBaseSetEntryProperties(entry: LandingPageLinkEntry): void {
    this.fillReportTypeInstruction(entry);
    entry.landingPageLinkType = this.getNumber(Code.LANDING_PAGE_LINK_TYPE, LandingPageLinkType.None);
  }

  setSourceBuffer(entry: { sourceBuffer?: BufferReference }): void {
    entry.sourceBuffer = this.getBufferReference(Code.SOURCE_1_BUFFER_INDEX, Code.SOURCE_1_BUFFER_TYPE);
  }

  setDestinationBuffer(entry: { destinationBuffer?: BufferReference }): void {
    entry.destinationBuffer = this.getBufferReference(
      Code.DESTINATION_BUFFER_INDEX,
      Code.DESTINATION_BUFFER_TYPE,
    );
  }

  setDisplayBuffer(entry: { displayFromStorage?: BufferReference }): void {
    entry.displayFromStorage = this.getBufferReference(Code.DISPLAY_BUFFER_INDEX, Code.DISPLAY_BUFFER_TYPE);
  }

  setInstructionReference(entry: DocumentSessionEntry | SignatureEntry): void {
    entry.instructionReference = this.getInstructionReference(
      Code.INSTRUCTION_REFERENCE_TYPE,
      Code.INSTRUCTION_REFERENCE_ID,
    );
  }

  setMod97(entry: { isMod97: boolean }): void {
    entry.isMod97 = this.getBoolean(Code.MOD97);
  }

  setScan(entry: { scanAllowed: boolean }): void {
    entry.scanAllowed = this.getBoolean(Code.SCAN);
  }

  setKeyboard(entry: AlphaNumericEntry): void {
    entry.keyboard = this.getNumber(Code.KEYBOARD_TYPE);
  }

  setScanNfcType(entry: ScanNfcEntry): void {
    entry.scanType = this.getNumber(Code.NFC_SCAN_TYPE);
  }

  setTextMask(entry: { mask?: Mask }): void {
    entry.mask = this.getTextMask();
  }

  setQuestionPathJump(entry: CompareAndJumpEntry | DecrementAndJumpEntry): void {
    entry.trueInstruction = this.getInstructionReference(
      Code.TRUE_INSTRUCTION_TYPE,
      Code.TRUE_INSTRUCTION_ID,
    );
    entry.falseInstruction = this.getInstructionReference(
      Code.FALSE_INSTRUCTION_TYPE,
      Code.FALSE_INSTRUCTION_ID,
    );
  }
}
