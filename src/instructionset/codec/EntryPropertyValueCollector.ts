import {
  type AddStringEntry,
  type AlphaNumericEntry,
  type BufferReference,
  BufferType,
  type Choice,
  type ChoiceBase,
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
  type InstructionReference,
  type LandingPageLinkEntry,
  type LoadTableContentsEntry,
  type Mask,
  type MessagePart,
  type NumericEntry,
  type NumericOperationEntry,
  type PictureEntry,
  PlanningLevelType,
  type ScanNfcEntry,
  type ScanStateEntry,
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
  type StringLengthEntry,
  type TextPart,
  type TrailerConnectEntry,
  type TrailerDisconnectEntry,
  type TrailerSelectEntry,
  type UnsupportedEntry,
  type VariableChoice,
} from 'questionpath';
import { instructionSetXmlTags as tags } from '../xml/instructionSetXmlTags';
import { EntryPropertyType as Code } from './EntryPropertyType';

/**
 * Turns the visited entry into its rows of `IS_EntryDetail`: entry id, property code and value, one row after
 * another. `EntryPropertyPopulator` reads them back.
 */
export class EntryPropertyValueCollector implements EntryVisitor {
  readonly values: (number | string)[] = [];

  visitAlphaNumericEntry(entry: AlphaNumericEntry): void {
    this.insertInputEntry(entry);
    this.insertMod97(entry);
    this.insertScan(entry);
    this.insertTextMask(entry, entry.mask);
    this.insertKeyboard(entry);
    this.insertNumber(entry, Code.TRAILER_COUPLING_TYPE, entry.trailerCoupling);
  }

  visitNumericEntry(entry: NumericEntry): void {
    this.insertInputEntry(entry);
    this.insertMod97(entry);
    this.insertScan(entry);
    this.insertBoolean(entry, Code.CAN_BE_ZERO, entry.canBeZero);
    this.insertBoolean(entry, Code.CAN_BE_NEGATIVE, entry.canBeNegative);
    this.insertNumber(entry, Code.NUMERIC_NUMBERS, entry.numbers);
    this.insertNumber(entry, Code.NUMERIC_DECIMALS, entry.decimals);
    if (entry.numericCompare) {
      const { compareType, compareBuffer } = entry.numericCompare;
      this.insertNumber(entry, Code.COMPARE_TYPE, compareType);
      this.insertBufferReference(entry, compareBuffer, Code.COMPARE_BUFFER_INDEX, Code.COMPARE_BUFFER_TYPE);
    }
  }

  visitDateTimeEntry(entry: DateTimeEntry): void {
    this.insertInputEntry(entry);
    this.insertMod97(entry);
    this.insertTextMask(entry, entry.mask);
    this.insertBoolean(entry, Code.PROPOSE_TIME_IN_ACTIVITY, entry.proposeTimeInActivity);
    this.insertBoolean(entry, Code.PROPOSE_CURRENT, entry.proposeCurrentTime);
  }

  visitChoice(entry: Choice | VariableChoice | ScanStateEntry): void {
    this.insertInputEntry(entry);
    this.insertBoolean(entry, Code.RECURSIVE, entry.isRecursive);
    this.insertNumber(entry, Code.REPORT_TYPE, entry.reportType);
  }

  visitVariableChoice(entry: VariableChoice): void {
    this.visitChoice(entry);
  }

  visitScanStateEntry(entry: ScanStateEntry): void {
    this.visitChoice(entry);
  }

  visitAddStringEntry(entry: AddStringEntry): void {
    this.addingEntryProps(entry);
    this.insertNumber(entry, Code.SOURCE_1_BUFFER_INDEX, entry.source1BufferIndex);
    this.insertNumber(entry, Code.SOURCE_2_BUFFER_INDEX, entry.source2BufferIndex);
    this.insertNumber(entry, Code.DESTINATION_BUFFER_INDEX, entry.destinationBufferIndex);
  }

  visitConvertEntry(entry: ConvertEntry): void {
    this.addingEntryProps(entry);
    this.insertSourceBuffer(entry);
    this.insertDestinationBuffer(entry);
  }

  visitCopyNumberEntry(entry: CopyNumberEntry): void {
    this.visitConvertEntry(entry);
  }

  visitCopyStringEntry(entry: CopyStringEntry): void {
    this.addingEntryProps(entry);
    this.insertNumber(entry, Code.SOURCE_1_BUFFER_INDEX, entry.sourceBufferIndex);
    this.insertNumber(entry, Code.DESTINATION_BUFFER_INDEX, entry.destinationBufferIndex);
    this.insertNumber(entry, Code.START_INDEX, entry.startIndex);
    this.insertNumber(entry, Code.LENGTH, entry.length);
  }

  visitCopyStringVarEntry(entry: CopyStringVarEntry): void {
    this.addingEntryProps(entry);
    this.insertNumber(entry, Code.SOURCE_1_BUFFER_INDEX, entry.sourceBufferIndex);
    this.insertNumber(entry, Code.DESTINATION_BUFFER_INDEX, entry.destinationBufferIndex);
    this.insertNumber(entry, Code.START_INDEX_BUFFER_INDEX, entry.startIndexBufferIndex);
    this.insertNumber(entry, Code.LENGTH_BUFFER_INDEX, entry.lengthBufferIndex);
  }

  visitSetStringEntry(entry: SetStringEntry): void {
    this.addingEntryProps(entry);
    this.insertNumber(entry, Code.TEXT_ID, entry.stringTextId);
    this.insertNumber(entry, Code.DESTINATION_BUFFER_INDEX, entry.destinationBufferIndex);
    this.insertNumber(entry, Code.START_INDEX, entry.startIndex);
    this.insertNumber(entry, Code.LENGTH, entry.length);
  }

  visitStringLengthEntry(entry: StringLengthEntry): void {
    this.addingEntryProps(entry);
    this.insertNumber(entry, Code.SOURCE_1_BUFFER_INDEX, entry.sourceBufferIndex);
    this.insertDestinationBuffer(entry);
  }

  visitSetNumberEntry(entry: SetNumberEntry): void {
    this.addingEntryProps(entry);
    this.insertNumber(entry, Code.NUMERIC_VALUE, entry.value);
    this.insertDestinationBuffer(entry);
  }

  visitNumericOperationEntry(entry: NumericOperationEntry): void {
    this.addingEntryProps(entry);
    this.insertNumber(entry, Code.OPERATION_TYPE, entry.operationType);
    this.insertBufferReference(
      entry,
      entry.firstOperandBuffer,
      Code.SOURCE_1_BUFFER_INDEX,
      Code.SOURCE_1_BUFFER_TYPE,
    );
    this.insertBufferReference(
      entry,
      entry.secondOperandBuffer,
      Code.SOURCE_2_BUFFER_INDEX,
      Code.SOURCE_2_BUFFER_TYPE,
    );
    this.insertDestinationBuffer(entry);
  }

  visitCopySystemToBufferEntry(entry: CopySystemToBufferEntry): void {
    this.addingEntryProps(entry);
    this.insertNumber(entry, Code.SYSTEM_PARAMETER_TYPE, entry.systemParameter);
    this.insertDestinationBuffer(entry);
  }

  visitCopyPlanningToBufferEntry(entry: CopyPlanningToBufferEntry): void {
    this.addingEntryProps(entry);
    this.insertPlanningLevelType(entry, Code.PLANNING_LEVEL, entry.planningLevel);
    this.insertNumber(entry, Code.PLANNING_COLUMN_ID_TYPE, entry.columnIdType);
    this.insertDestinationBuffer(entry);
    this.insertNumber(entry, Code.COMMENT_PART_ID, entry.commentPartId);
    this.insertString(entry, Code.DELIMITER, entry.usedDelimiter);
  }

  visitCopyBufferToPlanningEntry(entry: CopyBufferToPlanningEntry): void {
    this.addingEntryProps(entry);
    this.insertNumber(entry, Code.FIXED_TEXT_ID, entry.fixedTextId);
    this.insertSourceBuffer(entry);
    this.insertPlanningLevelType(entry, Code.PLANNING_LEVEL, entry.planningLevel);
    this.insertNumber(entry, Code.PLANNING_COLUMN_ID_TYPE, entry.columnIdType);
  }

  visitCompareAndJumpEntry(entry: CompareAndJumpEntry): void {
    this.addingEntryProps(entry);
    this.insertNumber(entry, Code.COMPARE_TYPE, entry.compareType);
    this.insertString(entry, Code.COMPARE_VALUE, entry.compareValue);
    this.insertSourceBuffer(entry);
    this.insertBufferReference(
      entry,
      entry.compareBuffer,
      Code.COMPARE_BUFFER_INDEX,
      Code.COMPARE_BUFFER_TYPE,
    );
    this.insertQuestionPathJump(entry);
  }

  visitDecrementAndJumpEntry(entry: DecrementAndJumpEntry): void {
    this.addingEntryProps(entry);
    this.insertSourceBuffer(entry);
    this.insertQuestionPathJump(entry);
  }

  visitSetNextQuestionPathEntry(entry: SetNextQuestionPathEntry): void {
    this.addingEntryProps(entry);
    if (entry.nextAction) {
      this.insertNumber(entry, Code.NEXT_QP_ACTION_ID, entry.nextAction.actionId);
      this.insertNumber(entry, Code.NEXT_QP_ACTION_TYPE, entry.nextAction.actionType);
    }
    this.insertBoolean(entry, Code.CANCEL_CURRENT_QP, entry.cancelCurrentQuestionPath);
  }

  visitSetNextViewEntry(entry: SetNextViewEntry): void {
    this.addingEntryProps(entry);
    this.insertNumber(entry, Code.VIEW, entry.viewType);
  }

  visitLoadTableContentsEntry(entry: LoadTableContentsEntry): void {
    this.addingEntryProps(entry);
    this.insertPlanningLevelType(entry, Code.PLANNING_LEVEL, entry.planningLevelType);
    this.insertPlanningLevelType(entry, Code.PLANNING_PARENT_LEVEL, entry.parentPlanningLevel);
    this.insertBoolean(entry, Code.LOAD_FINISHED, entry.loadFinished);
    this.insertNumber(entry, Code.ACTION_ID_BASED, entry.actionIdBased);
    this.insertBoolean(entry, Code.START_ACTION_BASED, entry.startActionBased);
    this.insertBoolean(entry, Code.END_ACTION_BASED, entry.endActionBased);
    this.insertBoolean(entry, Code.CLEAR_BUFFER, entry.clearBuffer);
    this.insertString(
      entry,
      Code.SEARCH_ARGUMENTS,
      entry.searchArguments && JSON.stringify(entry.searchArguments),
    );
    this.insertBufferReference(
      entry,
      entry.resultCountStore,
      Code.RESULT_COUNT_STORE_INDEX,
      Code.RESULT_COUNT_STORE_TYPE,
    );
  }

  visitShowTableContentsEntry(entry: ShowTableContentsEntry): void {
    this.addingEntryProps(entry);
    if (entry.loadTableContentReferences) {
      this.insertString(entry, Code.LTC_REFERENCES, entry.loadTableContentReferences.join(','));
    }
    if (entry.onOther) {
      this.insertNumber(entry, Code.OTHER_TEXT_ID, entry.onOther.textId);
      this.insertTextMask(entry, entry.onOther.mask);
      this.insertInstructionReference(entry, entry.onOther.otherReference, Code.OTHER_TYPE, Code.OTHER_ID);
    }
    this.insertBoolean(entry, Code.CHECKOFF_TEMPORARY, entry.checkOffTemporary);
    this.insertBoolean(entry, Code.SHOW_CHECKED_OFF, entry.showCheckedOff);
    this.insertBoolean(entry, Code.START_RECORD, entry.startRecord);
    this.insertInstructionReference(
      entry,
      entry.onSelect,
      Code.INSTRUCTION_REFERENCE_TYPE,
      Code.INSTRUCTION_REFERENCE_ID,
    );
    this.insertInstructionReference(
      entry,
      entry.onDescription,
      Code.ON_OTHER_DESCRIPTION_TYPE,
      Code.ON_OTHER_DESCRIPTION_ID,
    );
    this.insertBoolean(entry, Code.DISPLAY_OTHER, entry.displayOther);
    this.insertBufferReference(entry, entry.buffer, Code.STORAGE_BUFFER_INDEX, Code.STORAGE_BUFFER_TYPE);
    this.insertBoolean(entry, Code.CHECK_MAX_TIME, entry.checkMaxTime);
  }

  visitFinishPlanningEntry(entry: FinishPlanningEntry): void {
    this.addingEntryProps(entry);
    this.insertPlanningLevelType(entry, Code.PLANNING_LEVEL, entry.planningLevel);
    this.insertBoolean(entry, Code.FINISH_CURRENT_SELECTED, entry.finishCurrentSelected);
    this.insertBoolean(entry, Code.FINISH_TEMPORARY_FINISHED, entry.finishTemporaryFinishedItems);
  }

  visitSetJobEntry(entry: SetJobEntry | SetProductEntry): void {
    this.addingEntryProps(entry);
    this.insertBoolean(entry, Code.RECURSIVE, entry.isRecursive);
    this.insertInstructionReference(
      entry,
      entry.onSelect,
      Code.INSTRUCTION_REFERENCE_TYPE,
      Code.INSTRUCTION_REFERENCE_ID,
    );
    this.insertNumber(entry, Code.COMMENT_LINES_AMOUNT, entry.amountOfCommentLines);
  }

  visitSetProductEntry(entry: SetProductEntry): void {
    this.visitSetJobEntry(entry);
  }

  visitInfoMessage(entry: InfoMessageEntry): void {
    this.addingEntryProps(entry);
    this.insertNumber(entry, Code.INFO_MESSAGE_TYPE, entry.type);
    this.insertNumber(entry, Code.INFO_MESSAGE_VISUALIZATION, entry.visualization);
    const title = entry.titleParts.map((part) => this.serializeTextPart(tags.XML_MESSAGE_TITLE_PART, part));
    const body = entry.bodyParts.map((part) => this.serializeTextPart(tags.XML_MESSAGE_BODY_PART, part));
    this.insertString(entry, Code.TEXT_PARTS_TITLE, title.join(''));
    this.insertString(entry, Code.TEXT_PARTS_BODY, body.join(''));
  }

  visitSendTextMessageEntry(entry: SendTextMessageEntry): void {
    this.addingEntryProps(entry);
    this.insertNumber(entry, Code.SEND_METHOD, entry.sendType);
    const parts = entry.messageParts.map((part) => this.serializeMessagePart(part));
    this.insertString(entry, Code.TEXT_PARTS_MESSAGE, parts.join(''));
  }

  visitSetDocumentEntry(entry: SetDocumentEntry | SetExtraInfoEntry | SetProblemEntry): void {
    this.insertBaseSetEntry(entry);
    this.insertNumber(entry, Code.SINGLE_ITEM_ID, entry.singleItemId);
    this.insertDisplayBuffer(entry);
  }

  visitSetExtraInfoEntry(entry: SetExtraInfoEntry): void {
    this.visitSetDocumentEntry(entry);
  }

  visitSetProblemEntry(entry: SetProblemEntry): void {
    this.visitSetDocumentEntry(entry);
  }

  visitSetPalletEntry(entry: SetPalletEntry): void {
    this.insertBaseSetEntry(entry);
    this.insertNumber(entry, Code.SINGLE_ITEM_ID, entry.singleItemId);
    this.insertBufferReference(
      entry,
      entry.displayFromStorageLoad,
      Code.DISPLAY_BUFFER_INDEX_LOAD,
      Code.DISPLAY_BUFFER_TYPE_LOAD,
    );
    this.insertBufferReference(
      entry,
      entry.displayFromStorageUnload,
      Code.DISPLAY_BUFFER_INDEX_UNLOAD,
      Code.DISPLAY_BUFFER_TYPE_UNLOAD,
    );
  }

  visitSetPictureEntry(entry: SetPictureEntry): void {
    this.insertBaseSetEntry(entry);
    this.insertDisplayBuffer(entry);
  }

  visitSetHyperlinkEntry(entry: SetHyperlinkEntry | SetShareEntry): void {
    this.insertBaseSetEntry(entry);
    this.insertNumber(entry, Code.SINGLE_ITEM_ID, entry.singleItemId);
    this.insertNumber(entry, Code.SELECT_METHOD, entry.selectMethod);
  }

  visitSetShareEntry(entry: SetShareEntry): void {
    this.visitSetHyperlinkEntry(entry);
  }

  visitSetScanEntry(entry: SetScanEntry): void {
    this.insertBaseSetEntry(entry);
  }

  visitSetSignatureEntry(entry: SetSignatureEntry): void {
    this.insertBaseSetEntry(entry);
  }

  visitDocumentSessionEntry(entry: DocumentSessionEntry): void {
    this.addingEntryProps(entry);
    this.insertNumber(entry, Code.REPORT_TYPE, entry.reportType);
    this.insertInstructionReference(
      entry,
      entry.instructionReference,
      Code.INSTRUCTION_REFERENCE_TYPE,
      Code.INSTRUCTION_REFERENCE_ID,
    );
    this.insertNumber(entry, Code.SELECT_METHOD, entry.selectMethod);
    this.insertNumber(entry, Code.PLANNING_LEVEL, entry.planningLevel);
  }

  visitSignatureEntry(entry: SignatureEntry): void {
    this.addingEntryProps(entry);
    this.insertInstructionReference(
      entry,
      entry.instructionReference,
      Code.INSTRUCTION_REFERENCE_TYPE,
      Code.INSTRUCTION_REFERENCE_ID,
    );
  }

  visitDocumentEntry(entry: DocumentEntry | SetPictureEditEntry): void {
    this.addingEntryProps(entry);
    this.insertNumber(entry, Code.SINGLE_ITEM_ID, entry.singleItemId);
    this.insertDisplayBuffer(entry);
  }

  visitSetPictureEditEntry(entry: SetPictureEditEntry): void {
    this.visitDocumentEntry(entry);
  }

  visitPictureEntry(entry: PictureEntry): void {
    this.addingEntryProps(entry);
    this.insertDisplayBuffer(entry);
  }

  visitScanNfcEntry(entry: ScanNfcEntry): void {
    this.addingEntryProps(entry);
    this.insertBufferReference(
      entry,
      entry.storeScanCount,
      Code.STORE_SCAN_COUNT_BUFFER_INDEX,
      Code.STORE_SCAN_COUNT_BUFFER_TYPE,
    );
    this.insertBufferReference(
      entry,
      entry.storeScans,
      Code.STORE_SCANS_BUFFER_INDEX,
      Code.STORE_SCANS_BUFFER_TYPE,
    );
    this.insertNfcType(entry);
    this.insertTextMask(entry, entry.mask);
  }

  visitTrailerSelectEntry(entry: TrailerSelectEntry): void {
    this.addingEntryProps(entry);
    this.insertDestinationBuffer(entry);
    this.insertInstructionReference(
      entry,
      entry.onSelect,
      Code.INSTRUCTION_REFERENCE_TYPE,
      Code.INSTRUCTION_REFERENCE_ID,
    );
    this.insertInstructionReference(entry, entry.onOther, Code.OTHER_TYPE, Code.OTHER_ID);
  }

  visitTrailerConnectEntry(entry: TrailerConnectEntry): void {
    this.addingEntryProps(entry);
    this.insertSourceBuffer(entry);
  }

  visitTrailerDisconnectEntry(entry: TrailerDisconnectEntry): void {
    this.addingEntryProps(entry);
  }

  visitUnsupportedEntry(_entry: UnsupportedEntry): void {}

  addingEntryProps(entry: Entry): void {
    this.insertNumber(entry, Code.REPORT_TYPE_INSTRUCTION, entry.reportTypeInstruction);
  }

  insertInputEntry(entry: InputEntry | ChoiceBase): void {
    this.addingEntryProps(entry);
    this.insertBufferReference(entry, entry.storage, Code.STORAGE_BUFFER_INDEX, Code.STORAGE_BUFFER_TYPE);
    this.insertDisplayBuffer(entry);
    this.insertPlanningLevelType(entry, Code.PLANNING_LEVEL, entry.planningLevel);
  }

  insertBaseSetEntry(entry: LandingPageLinkEntry): void {
    this.addingEntryProps(entry);
    this.insertNumber(entry, Code.LANDING_PAGE_LINK_TYPE, entry.landingPageLinkType);
  }

  insertSourceBuffer(entry: Entry & { sourceBuffer?: BufferReference }): void {
    this.insertBufferReference(
      entry,
      entry.sourceBuffer,
      Code.SOURCE_1_BUFFER_INDEX,
      Code.SOURCE_1_BUFFER_TYPE,
    );
  }

  insertDestinationBuffer(entry: Entry & { destinationBuffer?: BufferReference }): void {
    this.insertBufferReference(
      entry,
      entry.destinationBuffer,
      Code.DESTINATION_BUFFER_INDEX,
      Code.DESTINATION_BUFFER_TYPE,
    );
  }

  insertDisplayBuffer(entry: Entry & { displayFromStorage?: BufferReference }): void {
    this.insertBufferReference(
      entry,
      entry.displayFromStorage,
      Code.DISPLAY_BUFFER_INDEX,
      Code.DISPLAY_BUFFER_TYPE,
    );
  }

  insertQuestionPathJump(entry: CompareAndJumpEntry | DecrementAndJumpEntry): void {
    this.insertInstructionReference(
      entry,
      entry.trueInstruction,
      Code.TRUE_INSTRUCTION_TYPE,
      Code.TRUE_INSTRUCTION_ID,
    );
    this.insertInstructionReference(
      entry,
      entry.falseInstruction,
      Code.FALSE_INSTRUCTION_TYPE,
      Code.FALSE_INSTRUCTION_ID,
    );
  }

  insertMod97(entry: Entry & { isMod97: boolean }): void {
    this.insertBoolean(entry, Code.MOD97, entry.isMod97);
  }

  insertScan(entry: Entry & { scanAllowed: boolean }): void {
    this.insertBoolean(entry, Code.SCAN, entry.scanAllowed);
  }

  insertKeyboard(entry: AlphaNumericEntry): void {
    this.insertNumber(entry, Code.KEYBOARD_TYPE, entry.keyboard);
  }

  insertNfcType(entry: ScanNfcEntry): void {
    this.insertNumber(entry, Code.NFC_SCAN_TYPE, entry.scanType);
  }

  insertTextMask(entry: Entry, mask: Mask | undefined): void {
    if (!mask) return;
    this.insertNumber(entry, Code.HINT_TEXT_ID, mask.textId);
    this.insertString(entry, Code.REGEX_MASK, mask.regex);
  }

  insertBufferReference(
    entry: Entry,
    reference: BufferReference | undefined,
    indexCode: Code,
    typeCode: Code,
  ): void {
    if (!reference) return;
    this.insertNumber(entry, indexCode, reference.index);
    this.insertNumber(entry, typeCode, reference.type);
  }

  insertInstructionReference(
    entry: Entry,
    reference: InstructionReference | undefined,
    typeCode: Code,
    idCode: Code,
  ): void {
    if (!reference) return;
    this.insertNumber(entry, typeCode, reference.type);
    this.insertNumber(entry, idCode, reference.id);
  }

  insertPlanningLevelType(entry: Entry, code: Code, level: PlanningLevelType | undefined): void {
    if (level !== undefined && level !== PlanningLevelType.Undefined) this.insertNumber(entry, code, level);
  }

  insertNumber(entry: Entry, code: Code, value: number | undefined): void {
    this.insertString(entry, code, String(value ?? 0));
  }

  insertBoolean(entry: Entry, code: Code, value: boolean | undefined): void {
    this.insertString(entry, code, value ? '1' : '0');
  }

  insertString(entry: Entry, code: Code, text: string | undefined): void {
    this.values.push(entry.id, code, text ?? '');
  }

  serializeTextPart(tag: string, part: TextPart): string {
    return this.addTag(
      tag,
      this.serializeText(part) +
        (part.fontStyle ? this.addTag(tags.XML_FONT_STYLE, part.fontStyle) : '') +
        this.serializeNewLine(part),
    );
  }

  serializeMessagePart(part: MessagePart): string {
    return this.addTag(tags.XML_MESSAGE_PART, this.serializeText(part) + this.serializeNewLine(part));
  }

  addTag(tag: string, inner: string | number | boolean): string {
    return `<${tag}>${inner}</${tag}>`;
  }

  getBufferTypeString(type: BufferType): string {
    switch (type) {
      case BufferType.Double:
        return 'double';
      case BufferType.Int:
        return 'int';
      case BufferType.String:
        return 'string';
      default:
        return '';
    }
  }

  private serializeText({ order, fixedTextId, textBuffer }: TextPart | MessagePart): string {
    let text = this.addTag(tags.XML_ORDER, order);
    if (fixedTextId) text += this.addTag(tags.XML_TEXT_FIX, fixedTextId);
    if (textBuffer) {
      const index = this.addTag(tags.XML_BUFFER_INDEX, textBuffer.index);
      const type = this.addTag(tags.XML_BUFFER_TYPE, this.getBufferTypeString(textBuffer.type));
      text += this.addTag(tags.XML_TEXT_BUFFER, index + type);
    }
    return text;
  }

  private serializeNewLine({ newLineAfter }: TextPart | MessagePart): string {
    return newLineAfter === undefined ? '' : this.addTag(tags.XML_NEW_LINE_AFTER, newLineAfter);
  }
}
