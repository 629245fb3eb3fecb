import {
  ActionType,
  type AddStringEntry,
  type AlphaNumericEntry,
  type Choice,
  ChoiceDetail,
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
  type LoadTableContentsEntry,
  ModuleViewData,
  NextQuestionPathAction,
  type NumericEntry,
  type NumericOperationEntry,
  type PictureEntry,
  PlanningColumnIdType,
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
  type TrailerConnectEntry,
  type TrailerDisconnectEntry,
  type TrailerSelectEntry,
  type UnsupportedEntry,
  VariableChoice,
  VariableChoiceDetail,
} from 'questionpath';
import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import type { XmlElement } from '@/core/xml/XmlElement';
import { EntryElementReader, parseReference } from './EntryElementReader';
import { FinishedBuilding } from './FinishedBuilding';
import { InstructionSetXmlParserHelper } from './InstructionSetXmlParserHelper';
import { instructionSetXmlTags as tags } from './instructionSetXmlTags';
import { NodeIterator, tagOf } from './NodeIterator';
import { XmlParserBase } from './XmlParserBase';

const { getBoolean, getDouble, getInteger, getString, nameEquals, nodeToString } = XmlParserBase;
const { parseBufferReference } = InstructionSetXmlParserHelper;

/**
 * Fills an entry from its element in the instruction set. For each child element the entry calls back the visit
 * of its kind, which looks at that one element, `prop`, only.
 */
export class EntryBuilder extends EntryElementReader implements EntryVisitor {
  private titleBuilder?: string;
  private bodyBuilder?: string;
  private messageBuilder?: string;
  private choiceDetailIndex = -1;
  private readonly finishedBuilding = new FinishedBuilding();

  buildEntry(entry: Entry, element: XmlElement): void {
    this.titleBuilder = undefined;
    this.bodyBuilder = undefined;
    this.messageBuilder = undefined;
    this.choiceDetailIndex = -1;
    for (const prop of new NodeIterator(element)) {
      this.prop = prop;
      if (this.propEquals(tags.XML_ALTERNATIVE_TEXT_IDS)) this.parseAlternativeTextIds(prop, entry);
      else if (this.propEquals(tags.XML_TEXTID)) entry.textId = getInteger(prop, entry.textId);
      else entry.accept(this);
    }
    this.finishedBuilding.titleBuilder = this.titleBuilder;
    this.finishedBuilding.bodyBuilder = this.bodyBuilder;
    this.finishedBuilding.messageBuilder = this.messageBuilder;
    entry.accept(this.finishedBuilding);
  }

  visitAlphaNumericEntry(entry: AlphaNumericEntry): void {
    const { prop } = this;
    const isRead =
      this.parseInputBaseEntryNodeProperties(prop, entry) ||
      this.parseMod97(prop, entry) ||
      this.parseScan(prop, entry) ||
      this.parseKeyboard(prop, entry) ||
      this.parseMaskText(prop, entry);
    if (!isRead && this.propEquals(tags.XML_TRAILER))
      entry.trailerCoupling = getInteger(prop, entry.trailerCoupling);
  }

  visitNumericEntry(entry: NumericEntry): void {
    const { prop } = this;
    const isRead =
      this.parseInputBaseEntryNodeProperties(prop, entry) ||
      this.parseMod97(prop, entry) ||
      this.parseScan(prop, entry);
    if (isRead) return;
    switch (tagOf(prop)) {
      case tags.XML_CANBE_ZERO:
        entry.canBeZero = getBoolean(prop);
        break;
      case tags.XML_CANBE_NEGATIVE:
        entry.canBeNegative = getBoolean(prop);
        break;
      case tags.XML_NUMBERS:
        entry.numbers = getInteger(prop, entry.numbers);
        break;
      case tags.XML_DECIMALS:
        entry.decimals = getInteger(prop, entry.decimals);
        break;
      case tags.XML_COMPARE:
        entry.numericCompare = this.parseNumericCompare(prop);
        break;
    }
  }

  visitDateTimeEntry(entry: DateTimeEntry): void {
    const { prop } = this;
    const isRead =
      this.parseInputBaseEntryNodeProperties(prop, entry) ||
      this.parseMod97(prop, entry) ||
      this.parseMaskText(prop, entry);
    if (isRead) return;
    if (this.propEquals(tags.XML_PROPOSE_TIME_IN_ACT)) entry.proposeTimeInActivity = getBoolean(prop);
    else if (this.propEquals(tags.XML_PROPOSE_CURRENT)) entry.proposeCurrentTime = getBoolean(prop);
  }

  visitChoice(entry: Choice | VariableChoice | ScanStateEntry): void {
    const { prop } = this;
    if (this.choiceDetailIndex < 0) this.choiceDetailIndex = 0;
    if (this.parseInputBaseEntryNodeProperties(prop, entry)) return;
    if (this.propEquals(tags.XML_RECURSIVE_LOOP)) entry.isRecursive = getBoolean(prop);
    else if (this.propEquals(tags.XML_REPORTTYPE)) entry.reportType = getInteger(prop, entry.reportType);
    else if (this.propEquals(tags.XML_CHOICEDETAIL)) {
      if (entry instanceof VariableChoice) {
        const option = new VariableChoiceDetail(entry, this.choiceDetailIndex, true);
        this.buildChoiceDetail(option, prop);
        entry.addChoiceDetail(option);
      } else {
        const option = new ChoiceDetail(entry, this.choiceDetailIndex, true);
        this.buildChoiceDetail(option, prop);
        entry.addChoiceDetail(option);
      }
      this.choiceDetailIndex += 1;
    }
  }

  visitVariableChoice(entry: VariableChoice): void {
    this.visitChoice(entry);
  }

  visitScanStateEntry(entry: ScanStateEntry): void {
    this.visitChoice(entry);
  }

  visitSetDocumentEntry(entry: SetDocumentEntry | SetExtraInfoEntry | SetProblemEntry): void {
    if (!this.parseLandingPageLinkEntryNodeProperties(this.prop, entry)) this.parseSingleItem(entry);
  }

  visitSetExtraInfoEntry(entry: SetExtraInfoEntry): void {
    this.visitSetDocumentEntry(entry);
  }

  visitSetProblemEntry(entry: SetProblemEntry): void {
    this.visitSetDocumentEntry(entry);
  }

  visitSetHyperlinkEntry(entry: SetHyperlinkEntry | SetShareEntry): void {
    const { prop } = this;
    if (this.parseLandingPageLinkEntryNodeProperties(prop, entry)) return;
    if (this.propEquals(tags.XML_SINGLE_ITEM)) entry.singleItemId = getInteger(prop, entry.singleItemId);
    else if (this.propEquals(tags.XML_SELECT_METHOD))
      entry.selectMethod = getInteger(prop, entry.selectMethod);
  }

  visitSetShareEntry(entry: SetShareEntry): void {
    this.visitSetHyperlinkEntry(entry);
  }

  visitSetPalletEntry(entry: SetPalletEntry): void {
    const { prop } = this;
    if (this.parseLandingPageLinkEntryNodeProperties(prop, entry)) return;
    switch (tagOf(prop)) {
      case tags.XML_SINGLE_ITEM:
        entry.singleItemId = getInteger(prop, entry.singleItemId);
        break;
      case tags.XML_AUTOSELECT:
        entry.autoSelect = getBoolean(prop);
        break;
      case tags.XML_DISPLAY_FROM_STORAGE_LOAD:
        entry.displayFromStorageLoad = parseBufferReference(prop);
        break;
      case tags.XML_DISPLAY_FROM_STORAGE_UNLOAD:
        entry.displayFromStorageUnload = parseBufferReference(prop);
        break;
    }
  }

  visitSetPictureEntry(entry: SetPictureEntry): void {
    if (!this.parseLandingPageLinkEntryNodeProperties(this.prop, entry)) this.parseDisplay(entry);
  }

  visitSetScanEntry(entry: SetScanEntry): void {
    this.parseLandingPageLinkEntryNodeProperties(this.prop, entry);
  }

  visitSetSignatureEntry(entry: SetSignatureEntry): void {
    this.parseLandingPageLinkEntryNodeProperties(this.prop, entry);
  }

  visitDocumentSessionEntry(entry: DocumentSessionEntry): void {
    const { prop } = this;
    if (this.parseShowOnPlanning(prop, entry)) return;
    switch (tagOf(prop)) {
      case tags.XML_REPORTTYPE:
        entry.reportType = getInteger(prop, entry.reportType);
        break;
      case tags.XML_ISREF:
        entry.instructionReference = parseReference(prop);
        break;
      case tags.XML_SELECT_METHOD:
        entry.selectMethod = getInteger(prop, entry.selectMethod);
        break;
      case tags.XML_PLANNING_ENTRY:
        entry.planningLevel = getInteger(prop, entry.planningLevel);
        break;
    }
  }

  visitSignatureEntry(entry: SignatureEntry): void {
    const { prop } = this;
    if (this.parseShowOnPlanning(prop, entry)) return;
    if (this.propEquals(tags.XML_ISREF)) entry.instructionReference = parseReference(prop);
  }

  visitDocumentEntry(entry: DocumentEntry): void {
    this.parseSingleItem(entry);
  }

  visitSetPictureEditEntry(entry: SetPictureEditEntry): void {
    this.parseSingleItem(entry);
  }

  visitPictureEntry(entry: PictureEntry): void {
    this.parseDisplay(entry);
  }

  visitAddStringEntry(entry: AddStringEntry): void {
    const { prop } = this;
    if (this.propEquals(tags.XML_SOURCE_INDEX))
      entry.source1BufferIndex = getInteger(prop, entry.source1BufferIndex);
    else if (this.propEquals(tags.XML_SOURCE_INDEX_2))
      entry.source2BufferIndex = getInteger(prop, entry.source2BufferIndex);
    else if (this.propEquals(tags.XML_DESTINATION_INDEX))
      entry.destinationBufferIndex = getInteger(prop, entry.destinationBufferIndex);
  }

  visitConvertEntry(entry: ConvertEntry | CopyNumberEntry): void {
    if (this.propEquals(tags.XML_SOURCE_BUFFER)) entry.sourceBuffer = parseBufferReference(this.prop);
    else this.parseDestination(entry);
  }

  visitCopyNumberEntry(entry: CopyNumberEntry): void {
    this.visitConvertEntry(entry);
  }

  visitCopyStringEntry(entry: CopyStringEntry): void {
    const { prop } = this;
    switch (tagOf(prop)) {
      case tags.XML_SOURCE_INDEX:
        entry.sourceBufferIndex = getInteger(prop, entry.sourceBufferIndex);
        break;
      case tags.XML_DESTINATION_INDEX:
        entry.destinationBufferIndex = getInteger(prop, entry.destinationBufferIndex);
        break;
      case tags.XML_START_INDEX_NUM:
        entry.startIndex = getInteger(prop, entry.startIndex);
        break;
      case tags.XML_LENGTH_NUM:
        entry.length = getInteger(prop, entry.length);
        break;
    }
  }

  visitCopyStringVarEntry(entry: CopyStringVarEntry): void {
    const { prop } = this;
    switch (tagOf(prop)) {
      case tags.XML_SOURCE_INDEX:
        entry.sourceBufferIndex = getInteger(prop, entry.sourceBufferIndex);
        break;
      case tags.XML_DESTINATION_INDEX:
        entry.destinationBufferIndex = getInteger(prop, entry.destinationBufferIndex);
        break;
      case tags.XML_START_INDEX_BUF:
        entry.startIndexBufferIndex = getInteger(prop, entry.startIndexBufferIndex);
        break;
      case tags.XML_LENGTH_BUF:
        entry.lengthBufferIndex = getInteger(prop, entry.lengthBufferIndex);
        break;
    }
  }

  visitNumericOperationEntry(entry: NumericOperationEntry): void {
    const { prop } = this;
    if (this.propEquals(tags.XML_OPERATION)) entry.operationType = getInteger(prop, entry.operationType);
    else if (this.propEquals(tags.XML_SOURCE_1_BUFFER)) entry.firstOperandBuffer = parseBufferReference(prop);
    else if (this.propEquals(tags.XML_SOURCE_2_BUFFER))
      entry.secondOperandBuffer = parseBufferReference(prop);
    else this.parseDestination(entry);
  }

  visitSetNumberEntry(entry: SetNumberEntry): void {
    if (this.propEquals(tags.XML_VALUE)) entry.value = getDouble(this.prop, entry.value);
    else this.parseDestination(entry);
  }

  visitSetStringEntry(entry: SetStringEntry): void {
    const { prop } = this;
    if (this.propEquals(tags.XML_DESTINATION_INDEX))
      entry.destinationBufferIndex = getInteger(prop, entry.destinationBufferIndex);
    else if (this.propEquals(tags.XML_START_INDEX)) entry.startIndex = getInteger(prop, entry.startIndex);
    else if (this.propEquals(tags.XML_LENGTH)) entry.length = getInteger(prop, entry.length);
  }

  visitStringLengthEntry(entry: StringLengthEntry): void {
    if (this.propEquals(tags.XML_SOURCE_INDEX))
      entry.sourceBufferIndex = getInteger(this.prop, entry.sourceBufferIndex);
    else this.parseDestination(entry);
  }

  visitCopySystemToBufferEntry(entry: CopySystemToBufferEntry): void {
    if (this.propEquals(tags.XML_SYSTEM_PARAMETER))
      entry.systemParameter = getInteger(this.prop, entry.systemParameter);
    else this.parseDestination(entry);
  }

  visitCompareAndJumpEntry(entry: CompareAndJumpEntry): void {
    const { prop } = this;
    if (this.parseQuestionPathJump(prop, entry)) return;
    switch (tagOf(prop)) {
      case tags.XML_SOURCE_BUFFER:
        entry.sourceBuffer = parseBufferReference(prop);
        break;
      case tags.XML_COMPARE_METHOD:
        entry.compareType = getInteger(prop, entry.compareType);
        break;
      case tags.XML_COMPARE_VALUE:
        entry.compareValue = getString(prop);
        break;
      case tags.XML_COMPARE_BUFFER:
        entry.compareBuffer = parseBufferReference(prop);
        break;
    }
  }

  visitDecrementAndJumpEntry(entry: DecrementAndJumpEntry): void {
    if (this.propEquals(tags.XML_SOURCE_BUFFER)) entry.sourceBuffer = parseBufferReference(this.prop);
    else this.parseQuestionPathJump(this.prop, entry);
  }

  visitSetNextQuestionPathEntry(entry: SetNextQuestionPathEntry): void {
    const { prop } = this;
    if (this.propEquals(tags.XML_CANCEL_CURRENT_QP)) entry.cancelCurrentQuestionPath = getBoolean(prop);
    else if (this.propEquals(tags.XML_NEXT_QP_ACTION_ID)) {
      entry.nextAction = new NextQuestionPathAction(0, ActionType.Activity);
      for (const child of new NodeIterator(prop)) {
        if (nameEquals(child, tags.XML_ACTIONID))
          entry.nextAction.actionId = getInteger(child, entry.nextAction.actionId);
        else if (nameEquals(child, tags.XML_ACTION_TYPE))
          entry.nextAction.actionType = getInteger(child, entry.nextAction.actionType);
      }
    }
  }

  visitSetNextViewEntry(entry: SetNextViewEntry): void {
    const { prop } = this;
    if (this.propEquals(tags.XML_VIEW)) entry.viewType = getInteger(prop, entry.viewType);
    else if (this.propEquals(tags.XML_VIEW_PROPERTY)) {
      let key: number | undefined;
      let value: string | undefined;
      for (const child of new NodeIterator(prop)) {
        if (nameEquals(child, tags.XML_VIEW_PROPERTY_KEY)) key = getInteger(child, key);
        else if (nameEquals(child, tags.XML_VIEW_PROPERTY_VALUE)) value = getString(child);
      }
      if (key !== undefined && value !== undefined) entry.viewData.push(new ModuleViewData(key, value));
    }
  }

  visitSetJobEntry(entry: SetJobEntry | SetProductEntry): void {
    const { prop } = this;
    if (this.propEquals(tags.XML_RECURSIVE_LOOP)) entry.isRecursive = getBoolean(prop);
    else if (this.propEquals(tags.XML_ISREF)) entry.onSelect = parseReference(prop);
    else if (this.propEquals(tags.XML_PLANNING))
      entry.amountOfCommentLines = getInteger(prop, entry.amountOfCommentLines);
  }

  visitSetProductEntry(entry: SetProductEntry): void {
    this.visitSetJobEntry(entry);
  }

  visitFinishPlanningEntry(entry: FinishPlanningEntry): void {
    const { prop } = this;
    switch (tagOf(prop)) {
      case tags.XML_PLANNING_LEVEL:
        entry.planningLevel = getInteger(prop, entry.planningLevel);
        break;
      case tags.XML_FINISH_CURRENT_SELECTED:
        entry.finishCurrentSelected = getBoolean(prop);
        break;
      case tags.XML_FINISH_TEMPORARY_FINISHED_RECORDS:
        entry.finishTemporaryFinishedItems = getBoolean(prop);
        break;
    }
  }

  visitCopyPlanningToBufferEntry(entry: CopyPlanningToBufferEntry): void {
    const { prop } = this;
    if (this.propEquals(tags.XML_COMMENT_PART_ID))
      entry.commentPartId = getInteger(prop, entry.commentPartId);
    else if (this.propEquals(tags.XML_USED_DELIMITER)) {
      entry.usedDelimiter = getString(prop);
      entry.columnIdType = PlanningColumnIdType.Comment;
    } else if (!this.parsePlanningColumn(entry)) this.parseDestination(entry);
  }

  visitCopyBufferToPlanningEntry(entry: CopyBufferToPlanningEntry): void {
    const { prop } = this;
    if (this.propEquals(tags.XML_TEXT_FIX)) entry.fixedTextId = getInteger(prop, entry.fixedTextId);
    else if (this.propEquals(tags.XML_SOURCE_BUFFER)) entry.sourceBuffer = parseBufferReference(prop);
    else this.parsePlanningColumn(entry);
  }

  visitLoadTableContentsEntry(entry: LoadTableContentsEntry): void {
    const { prop } = this;
    switch (tagOf(prop)) {
      case tags.XML_LEVEL:
        entry.planningLevelType = this.parsePlanningLevelType(prop, entry.planningLevelType);
        break;
      case tags.XML_PARENT_LEVEL:
        entry.parentPlanningLevel = this.parsePlanningLevelType(prop, entry.parentPlanningLevel);
        break;
      case tags.XML_LOAD_FINISHED:
        entry.loadFinished = getBoolean(prop);
        break;
      case tags.XML_ACTION_ID_BASED:
        entry.actionIdBased = getInteger(prop, entry.actionIdBased);
        break;
      case tags.XML_START_ACTION_BASED:
        entry.startActionBased = getBoolean(prop);
        break;
      case tags.XML_END_ACTION_BASED:
        entry.endActionBased = getBoolean(prop);
        break;
      case tags.XML_CLEAR_BUFFER:
        entry.clearBuffer = getBoolean(prop);
        break;
      case tags.XML_SEARCH_ARGUMENTS: {
        const searchArgument = this.parseSearchArgument(prop);
        if (searchArgument.column !== PlanningColumnIdType.Unknown) {
          entry.searchArguments ??= [];
          entry.searchArguments.push(searchArgument);
        }
        break;
      }
      case tags.XML_RESULT_COUNT_STORE:
        entry.resultCountStore = parseBufferReference(prop);
        break;
    }
  }

  visitShowTableContentsEntry(entry: ShowTableContentsEntry): void {
    const { prop } = this;
    switch (tagOf(prop)) {
      case tags.XML_LTC_REF: {
        const id = getInteger(prop, undefined);
        entry.loadTableContentReferences ??= [];
        if (id !== undefined) entry.loadTableContentReferences.push(id);
        break;
      }
      case tags.XML_OTHER:
        entry.onOther = this.parseStcOther(prop) ?? entry.onOther;
        break;
      case tags.XML_CHECK_OFF_TEMPORARY:
        entry.checkOffTemporary = getBoolean(prop);
        break;
      case tags.XML_SHOW_CHECKED_OFF:
        entry.showCheckedOff = getBoolean(prop);
        break;
      case tags.XML_START_RECORD:
        entry.startRecord = getBoolean(prop);
        break;
      case tags.XML_ON_SELECTION_QP_REF:
        entry.onSelect = parseReference(prop);
        break;
      case tags.XML_ON_OTHER_DESCRIPTION_QP_REF:
        entry.onDescription = parseReference(prop);
        break;
      case tags.XML_DISPLAY_OTHER:
        entry.displayOther = getBoolean(prop);
        break;
      case tags.XML_BUFFER_TYPE:
        entry.buffer = parseBufferReference(prop);
        break;
      case tags.XML_CHECK_MAX_TIME:
        entry.checkMaxTime = getBoolean(prop);
        break;
    }
  }

  visitInfoMessage(entry: InfoMessageEntry): void {
    const { prop } = this;
    this.titleBuilder ??= '';
    this.bodyBuilder ??= '';
    switch (tagOf(prop)) {
      case tags.XML_MESSAGE_TYPE:
        entry.type = getInteger(prop, entry.type);
        break;
      case tags.XML_VISUALIZATION:
        entry.visualization = getInteger(prop, entry.visualization);
        break;
      case tags.XML_MESSAGE_TITLE_PART:
        this.titleBuilder += nodeToString(prop);
        break;
      case tags.XML_MESSAGE_BODY_PART:
        this.bodyBuilder += nodeToString(prop);
        break;
    }
  }

  visitSendTextMessageEntry(entry: SendTextMessageEntry): void {
    this.messageBuilder ??= '';
    if (this.propEquals(tags.XML_SEND_METHOD)) entry.sendType = getInteger(this.prop, entry.sendType);
    else if (this.propEquals(tags.XML_MESSAGE_PART)) this.messageBuilder += nodeToString(this.prop);
  }

  visitTrailerSelectEntry(entry: TrailerSelectEntry): void {
    const { prop } = this;
    switch (tagOf(prop)) {
      case tags.XML_TRAILER_DESTINATION_BUFFER:
        entry.destinationBuffer = parseBufferReference(prop);
        break;
      case tags.XML_ISREF:
        entry.onSelect = parseReference(prop);
        break;
      case tags.XML_OTHER:
        entry.onOther = parseReference(prop);
        break;
    }
  }

  visitTrailerConnectEntry(entry: TrailerConnectEntry): void {
    if (this.propEquals(tags.XML_TRAILER_SOURCE_BUFFER)) entry.sourceBuffer = parseBufferReference(this.prop);
  }

  visitTrailerDisconnectEntry(_entry: TrailerDisconnectEntry): void {}

  visitScanNfcEntry(entry: ScanNfcEntry): void {
    const { prop } = this;
    if (this.parseMaskText(prop, entry) || this.parseNfcScanType(prop, entry)) return;
    if (this.propEquals(tags.XML_STORE_SCAN_COUNT)) entry.storeScanCount = parseBufferReference(prop);
    else if (this.propEquals(tags.XML_STORE_SCANS)) entry.storeScans = parseBufferReference(prop);
  }

  visitUnsupportedEntry({ id, instructionType }: UnsupportedEntry): void {
    logger.warn(
      LogFeatures.QUESTIONPATH,
      'EntryBuilder | Unsupported entry: ',
      id,
      ' (type: ',
      instructionType,
      ')',
    );
  }
}
