/*
 * Lists, for each kind of entry, which properties are read and stored and in which format. Fields
 * that several kinds share are constants, common groups are objects spread into the kinds, and the
 * big table puts them together under a type that checks it against the entry classes. At the end
 * the table is turned into plain lists of name and field, which the visitors walk. Within one kind
 * a code must belong to a single field, because the stored properties are looked up by code and a
 * second field would read the value of the first.
 */
import { type Entry, type EntryVisitor, LandingPageLinkType, SelectMethodType } from 'questionpath';
import { instructionSetXmlTags as tags } from '../xml/instructionSetXmlTags';
import type { EntryKind } from './AlikeEntryVisitor';
import {
  loadTableContentReferences,
  mask,
  messageParts,
  nextAction,
  numericCompare,
  searchArguments,
  stcOther,
  textParts,
  viewData,
} from './compoundFields';
import type { ShowOnPlanningFlags } from './EntryFlagsVisitor';
import { EntryPropertyType as Code } from './EntryPropertyType';
import {
  buffer,
  type Field,
  flag,
  flagOfRow,
  level,
  number,
  realNumber,
  reference,
  text,
  unused,
} from './fieldFormats';

/** Fields that `IS_Entry` or the table of options has columns for. */
type KeptElsewhere =
  Exclude<keyof Entry, 'reportTypeInstruction'> | keyof ShowOnPlanningFlags | 'choiceDetails';

/**
 * Matches functions with any parameters, since `never` can be passed for every parameter type.
 */
type Method = (...parameters: never[]) => unknown;

/**
 * Works out which properties of an entry class the table has to describe. Names in `KeptElsewhere`
 * are taken out first, then names whose value is a function. `reportTypeInstruction` is left in on
 * purpose by the `Exclude` above, so each kind has to give it a field, even if that is `unused`.
 */
type FieldsOf<Kind> = {
  /**
   * Mapping to `never` removes the name. The type of the field follows the type of the property,
   * so a buffer format for a numeric property does not compile.
   */
  readonly [Name in Exclude<keyof Kind, KeptElsewhere> as Kind[Name] extends Method ? never : Name]: Field<
    Kind[Name]
  >;
};

/* Fields of several kinds. */

const sourceBuffer = buffer(tags.XML_SOURCE_BUFFER, Code.SOURCE_1_BUFFER_INDEX, Code.SOURCE_1_BUFFER_TYPE);
/**
 * The codes are the same as in `destinationBufferIndex`, so a kind uses either the full reference
 * or the bare index.
 */
const destinationBuffer = buffer(
  tags.XML_DESTINATION_BUFFER,
  Code.DESTINATION_BUFFER_INDEX,
  Code.DESTINATION_BUFFER_TYPE,
);
/**
 * For kinds that keep the index of the source without a type. It shares its code with
 * `sourceBuffer`, and so no kind may have both. `AddStringEntry` uses it as `source1BufferIndex`,
 * next to a second source with a code of its own.
 */
const sourceBufferIndex = number(tags.XML_SOURCE_INDEX, Code.SOURCE_1_BUFFER_INDEX);
/**
 * The bare index again, for string operations. `StringLengthEntry` mixes the two forms: its source
 * is an index and its destination a full reference, which works because the codes differ.
 */
const destinationBufferIndex = number(tags.XML_DESTINATION_INDEX, Code.DESTINATION_BUFFER_INDEX);
/**
 * Shared by input entries and several document and picture kinds. `SetPalletEntry` does not use
 * it: it has one buffer for loading and one for unloading, each with its own pair of codes.
 */
const displayFromStorage = buffer(
  tags.XML_DISPLAY_FROM_STORAGE,
  Code.DISPLAY_BUFFER_INDEX,
  Code.DISPLAY_BUFFER_TYPE,
);
/**
 * Has a tag but no code, because the flag is a column of `IS_Entry` and not a row of details.
 * `EntryColumnUpdater` writes that column and `ReadEntryRowVisitor` reads it.
 */
const autoSelect = flagOfRow(tags.XML_AUTOSELECT);
const isMod97 = flag(tags.XML_MOD97, Code.MOD97);
const scanAllowed = flag(tags.XML_SCAN, Code.SCAN);
const isRecursive = flag(tags.XML_RECURSIVE_LOOP, Code.RECURSIVE);
/**
 * Not to be confused with `reportTypeInstruction`, which has another element and another code.
 * `choice` has both fields.
 */
const reportType = number(tags.XML_REPORTTYPE, Code.REPORT_TYPE);
const selectMethod = number(tags.XML_SELECT_METHOD, Code.SELECT_METHOD, SelectMethodType.Optional);
const singleItemId = number(tags.XML_SINGLE_ITEM, Code.SINGLE_ITEM_ID, -1);
/**
 * Input entries and `DocumentSessionEntry` store their level under this code too, but take it from
 * a different element.
 */
const planningLevel = level(tags.XML_PLANNING_LEVEL, Code.PLANNING_LEVEL);
const columnIdType = number(tags.XML_COLUMN_ID, Code.PLANNING_COLUMN_ID_TYPE);
/**
 * The property name differs by kind: `plannedWork` and `TrailerSelectEntry` call it `onSelect`,
 * `DocumentSessionEntry` and `SignatureEntry` call it `instructionReference`.
 * `ShowTableContentsEntry` stores its `onSelect` under the same two codes but reads it from
 * another element, so it has its own field.
 */
const instructionReference = reference(
  tags.XML_ISREF,
  Code.INSTRUCTION_REFERENCE_TYPE,
  Code.INSTRUCTION_REFERENCE_ID,
);

/** Only input entries have this field in the instruction set. */
const entry = { reportTypeInstruction: number(undefined, Code.REPORT_TYPE_INSTRUCTION) };
/**
 * The common fields of the kinds that take input, used in place of `entry`. The report type has a
 * tag here but keeps its code, so it is stored alike for both groups. The planning flags are
 * missing because `KeptElsewhere` takes them out, whereas `autoSelect` and `canBeEmpty` are listed
 * although they are stored as columns too.
 */
const input = {
  reportTypeInstruction: number(tags.XML_REPORTTYPE_INSTRUCTION, Code.REPORT_TYPE_INSTRUCTION),
  storage: buffer(tags.XML_STORAGE, Code.STORAGE_BUFFER_INDEX, Code.STORAGE_BUFFER_TYPE),
  displayFromStorage,
  planningLevel: level(tags.XML_PLANNING_ENTRY, Code.PLANNING_LEVEL),
  autoSelect,
  canBeEmpty: flagOfRow(tags.XML_CANBE_EMPTY),
};
/**
 * Used as it stands by `Choice`, `VariableChoice` and `ScanStateEntry`, so a field added here
 * reaches the three of them. The options themselves, `choiceDetails`, are left out because they
 * have a table of their own.
 */
const choice = { ...input, isRecursive, reportType };
/**
 * The two targets of a jump, each with its own pair of codes. Both `CompareAndJumpEntry` and
 * `DecrementAndJumpEntry` spread them in.
 */
const jump = {
  trueInstruction: reference(tags.XML_TRUE_QP, Code.TRUE_INSTRUCTION_TYPE, Code.TRUE_INSTRUCTION_ID),
  falseInstruction: reference(tags.XML_FALSE_QP, Code.FALSE_INSTRUCTION_TYPE, Code.FALSE_INSTRUCTION_ID),
};
/**
 * The element `XML_PLANNING` has a meaning that depends on the kind: here it is the type of the
 * link, in `plannedWork` the number of comment lines. The two groups must therefore not be
 * combined in one kind.
 */
const landingPageLink = {
  ...entry,
  landingPageLinkType: number(tags.XML_PLANNING, Code.LANDING_PAGE_LINK_TYPE, LandingPageLinkType.None),
};
/**
 * Shared by the entries for documents, extra information and problems. `DocumentEntry` has the
 * same fields without the link type, and so spreads `entry` instead.
 */
const documentLink = { ...landingPageLink, singleItemId, displayFromStorage, autoSelect };
/**
 * Unlike `documentLink` it has a select method, and neither a display buffer nor `autoSelect`.
 */
const webLink = { ...landingPageLink, singleItemId, selectMethod };
/**
 * One object for `SetJobEntry` and `SetProductEntry`. A field that just one of them needs has to
 * be added in the table, after spreading this.
 */
const plannedWork = {
  ...entry,
  isRecursive,
  onSelect: instructionReference,
  amountOfCommentLines: number(tags.XML_PLANNING, Code.COMMENT_LINES_AMOUNT),
};

/**
 * The fields of each kind of entry, each with its element in the instruction set and its codes in the database.
 * `EntryBuilder` reads the elements by this table, `EntryPropertyValueCollector` writes the rows in the order of its
 * lines, and `EntryPropertyPopulator` reads them back. A missing field is a type error.
 */
const entryFields: {
  /**
   * The class of each kind is taken from the parameter of its visit method, so a new visit in the
   * library demands a new line here. Spreads come first in the lines, which puts the shared
   * fields, beginning with the report type, before the kind's own ones in the stored rows.
   * `unused` stands where the type asks for a property that is neither read nor stored under a
   * code. Fields with an undefined tag have no element of their own in the instruction set.
   */
  readonly [Kind in EntryKind]: FieldsOf<Parameters<EntryVisitor[`visit${Kind}`]>[0]>;
} = {
  AlphaNumericEntry: {
    ...input,
    isMod97,
    scanAllowed,
    mask,
    keyboard: number(tags.XML_KEYBOARD, Code.KEYBOARD_TYPE),
    trailerCoupling: number(tags.XML_TRAILER, Code.TRAILER_COUPLING_TYPE),
  },
  NumericEntry: {
    ...input,
    isMod97,
    scanAllowed,
    canBeZero: flag(tags.XML_CANBE_ZERO, Code.CAN_BE_ZERO),
    canBeNegative: flag(tags.XML_CANBE_NEGATIVE, Code.CAN_BE_NEGATIVE),
    numbers: number(tags.XML_NUMBERS, Code.NUMERIC_NUMBERS),
    decimals: number(tags.XML_DECIMALS, Code.NUMERIC_DECIMALS),
    numericCompare,
  },
  DateTimeEntry: {
    ...input,
    isMod97,
    mask,
    proposeTimeInActivity: flag(tags.XML_PROPOSE_TIME_IN_ACT, Code.PROPOSE_TIME_IN_ACTIVITY),
    proposeCurrentTime: flag(tags.XML_PROPOSE_CURRENT, Code.PROPOSE_CURRENT),
  },
  Choice: choice,
  VariableChoice: choice,
  ScanStateEntry: choice,
  ScanNfcEntry: {
    ...entry,
    storeScanCount: buffer(
      tags.XML_STORE_SCAN_COUNT,
      Code.STORE_SCAN_COUNT_BUFFER_INDEX,
      Code.STORE_SCAN_COUNT_BUFFER_TYPE,
    ),
    storeScans: buffer(tags.XML_STORE_SCANS, Code.STORE_SCANS_BUFFER_INDEX, Code.STORE_SCANS_BUFFER_TYPE),
    scanType: number(tags.XML_NFC_SCAN_TYPE, Code.NFC_SCAN_TYPE),
    mask,
  },

  AddStringEntry: {
    ...entry,
    source1BufferIndex: sourceBufferIndex,
    source2BufferIndex: number(tags.XML_SOURCE_INDEX_2, Code.SOURCE_2_BUFFER_INDEX),
    destinationBufferIndex,
  },
  ConvertEntry: { ...entry, sourceBuffer, destinationBuffer },
  CopyNumberEntry: { ...entry, sourceBuffer, destinationBuffer },
  CopyStringEntry: {
    ...entry,
    sourceBufferIndex,
    destinationBufferIndex,
    startIndex: number(tags.XML_START_INDEX_NUM, Code.START_INDEX),
    length: number(tags.XML_LENGTH_NUM, Code.LENGTH),
  },
  CopyStringVarEntry: {
    ...entry,
    sourceBufferIndex,
    destinationBufferIndex,
    startIndexBufferIndex: number(tags.XML_START_INDEX_BUF, Code.START_INDEX_BUFFER_INDEX),
    lengthBufferIndex: number(tags.XML_LENGTH_BUF, Code.LENGTH_BUFFER_INDEX),
  },
  SetStringEntry: {
    ...entry,
    // `FinishedBuilding` sets it from the text of the entry.
    stringTextId: number(undefined, Code.TEXT_ID),
    destinationBufferIndex,
    startIndex: number(tags.XML_START_INDEX, Code.START_INDEX),
    length: number(tags.XML_LENGTH, Code.LENGTH),
  },
  StringLengthEntry: { ...entry, sourceBufferIndex, destinationBuffer },
  SetNumberEntry: { ...entry, value: realNumber(tags.XML_VALUE, Code.NUMERIC_VALUE), destinationBuffer },
  NumericOperationEntry: {
    ...entry,
    operationType: number(tags.XML_OPERATION, Code.OPERATION_TYPE),
    firstOperandBuffer: buffer(
      tags.XML_SOURCE_1_BUFFER,
      Code.SOURCE_1_BUFFER_INDEX,
      Code.SOURCE_1_BUFFER_TYPE,
    ),
    secondOperandBuffer: buffer(
      tags.XML_SOURCE_2_BUFFER,
      Code.SOURCE_2_BUFFER_INDEX,
      Code.SOURCE_2_BUFFER_TYPE,
    ),
    destinationBuffer,
  },
  CopySystemToBufferEntry: {
    ...entry,
    systemParameter: number(tags.XML_SYSTEM_PARAMETER, Code.SYSTEM_PARAMETER_TYPE),
    destinationBuffer,
  },
  CopyPlanningToBufferEntry: {
    ...entry,
    planningLevel,
    columnIdType,
    destinationBuffer,
    commentPartId: number(tags.XML_COMMENT_PART_ID, Code.COMMENT_PART_ID),
    usedDelimiter: text(tags.XML_USED_DELIMITER, Code.DELIMITER),
  },
  CopyBufferToPlanningEntry: {
    ...entry,
    fixedTextId: number(tags.XML_TEXT_FIX, Code.FIXED_TEXT_ID),
    sourceBuffer,
    planningLevel,
    columnIdType,
  },

  CompareAndJumpEntry: {
    ...entry,
    compareType: number(tags.XML_COMPARE_METHOD, Code.COMPARE_TYPE),
    compareValue: text(tags.XML_COMPARE_VALUE, Code.COMPARE_VALUE),
    sourceBuffer,
    compareBuffer: buffer(tags.XML_COMPARE_BUFFER, Code.COMPARE_BUFFER_INDEX, Code.COMPARE_BUFFER_TYPE),
    ...jump,
  },
  DecrementAndJumpEntry: { ...entry, sourceBuffer, ...jump },
  SetNextQuestionPathEntry: {
    ...entry,
    nextAction,
    cancelCurrentQuestionPath: flag(tags.XML_CANCEL_CURRENT_QP, Code.CANCEL_CURRENT_QP),
  },
  SetNextViewEntry: { ...entry, viewType: number(tags.XML_VIEW, Code.VIEW), viewData },

  LoadTableContentsEntry: {
    ...entry,
    planningLevelType: level(tags.XML_LEVEL, Code.PLANNING_LEVEL),
    parentPlanningLevel: level(tags.XML_PARENT_LEVEL, Code.PLANNING_PARENT_LEVEL),
    loadFinished: flag(tags.XML_LOAD_FINISHED, Code.LOAD_FINISHED),
    actionIdBased: number(tags.XML_ACTION_ID_BASED, Code.ACTION_ID_BASED),
    startActionBased: flag(tags.XML_START_ACTION_BASED, Code.START_ACTION_BASED),
    endActionBased: flag(tags.XML_END_ACTION_BASED, Code.END_ACTION_BASED),
    clearBuffer: flag(tags.XML_CLEAR_BUFFER, Code.CLEAR_BUFFER),
    searchArguments,
    resultCountStore: buffer(
      tags.XML_RESULT_COUNT_STORE,
      Code.RESULT_COUNT_STORE_INDEX,
      Code.RESULT_COUNT_STORE_TYPE,
    ),
  },
  ShowTableContentsEntry: {
    ...entry,
    loadTableContentReferences,
    onOther: stcOther,
    checkOffTemporary: flag(tags.XML_CHECK_OFF_TEMPORARY, Code.CHECKOFF_TEMPORARY),
    showCheckedOff: flag(tags.XML_SHOW_CHECKED_OFF, Code.SHOW_CHECKED_OFF),
    startRecord: flag(tags.XML_START_RECORD, Code.START_RECORD),
    onSelect: reference(
      tags.XML_ON_SELECTION_QP_REF,
      Code.INSTRUCTION_REFERENCE_TYPE,
      Code.INSTRUCTION_REFERENCE_ID,
    ),
    onDescription: reference(
      tags.XML_ON_OTHER_DESCRIPTION_QP_REF,
      Code.ON_OTHER_DESCRIPTION_TYPE,
      Code.ON_OTHER_DESCRIPTION_ID,
    ),
    displayOther: flag(tags.XML_DISPLAY_OTHER, Code.DISPLAY_OTHER),
    buffer: buffer(tags.XML_BUFFER_TYPE, Code.STORAGE_BUFFER_INDEX, Code.STORAGE_BUFFER_TYPE),
    checkMaxTime: flag(tags.XML_CHECK_MAX_TIME, Code.CHECK_MAX_TIME),
  },
  FinishPlanningEntry: {
    ...entry,
    planningLevel,
    finishCurrentSelected: flag(tags.XML_FINISH_CURRENT_SELECTED, Code.FINISH_CURRENT_SELECTED),
    finishTemporaryFinishedItems: flag(
      tags.XML_FINISH_TEMPORARY_FINISHED_RECORDS,
      Code.FINISH_TEMPORARY_FINISHED,
    ),
  },
  SetJobEntry: plannedWork,
  SetProductEntry: plannedWork,

  InfoMessage: {
    ...entry,
    type: number(tags.XML_MESSAGE_TYPE, Code.INFO_MESSAGE_TYPE),
    visualization: number(tags.XML_VISUALIZATION, Code.INFO_MESSAGE_VISUALIZATION),
    titleParts: textParts(tags.XML_MESSAGE_TITLE_PART, Code.TEXT_PARTS_TITLE),
    bodyParts: textParts(tags.XML_MESSAGE_BODY_PART, Code.TEXT_PARTS_BODY),
  },
  SendTextMessageEntry: {
    ...entry,
    sendType: number(tags.XML_SEND_METHOD, Code.SEND_METHOD),
    messageParts,
  },

  SetDocumentEntry: documentLink,
  SetExtraInfoEntry: documentLink,
  SetProblemEntry: documentLink,
  SetPalletEntry: {
    ...landingPageLink,
    singleItemId,
    autoSelect,
    displayFromStorageLoad: buffer(
      tags.XML_DISPLAY_FROM_STORAGE_LOAD,
      Code.DISPLAY_BUFFER_INDEX_LOAD,
      Code.DISPLAY_BUFFER_TYPE_LOAD,
    ),
    displayFromStorageUnload: buffer(
      tags.XML_DISPLAY_FROM_STORAGE_UNLOAD,
      Code.DISPLAY_BUFFER_INDEX_UNLOAD,
      Code.DISPLAY_BUFFER_TYPE_UNLOAD,
    ),
  },
  SetPictureEntry: { ...landingPageLink, displayFromStorage, autoSelect },
  SetHyperlinkEntry: webLink,
  SetShareEntry: webLink,
  SetScanEntry: landingPageLink,
  SetSignatureEntry: landingPageLink,
  DocumentSessionEntry: {
    ...entry,
    landingPageLinkType: unused,
    reportType,
    instructionReference,
    selectMethod,
    planningLevel: number(tags.XML_PLANNING_ENTRY, Code.PLANNING_LEVEL),
  },
  SignatureEntry: { ...entry, landingPageLinkType: unused, instructionReference },
  DocumentEntry: { ...entry, singleItemId, displayFromStorage, autoSelect },
  SetPictureEditEntry: { ...entry, singleItemId, displayFromStorage, autoSelect },
  PictureEntry: { ...entry, displayFromStorage, autoSelect },

  TrailerSelectEntry: {
    ...entry,
    destinationBuffer: buffer(
      tags.XML_TRAILER_DESTINATION_BUFFER,
      Code.DESTINATION_BUFFER_INDEX,
      Code.DESTINATION_BUFFER_TYPE,
    ),
    onSelect: instructionReference,
    onOther: reference(tags.XML_OTHER, Code.OTHER_TYPE, Code.OTHER_ID),
  },
  TrailerConnectEntry: {
    ...entry,
    sourceBuffer: buffer(
      tags.XML_TRAILER_SOURCE_BUFFER,
      Code.SOURCE_1_BUFFER_INDEX,
      Code.SOURCE_1_BUFFER_TYPE,
    ),
  },
  TrailerDisconnectEntry: entry,
  UnsupportedEntry: { reportTypeInstruction: unused },
};

/**
 * A looser type than the table has: the names are treated as keys of the base `Entry`, though many
 * belong to one kind, and the value type becomes `unknown`. This lets one loop handle every kind,
 * but the compiler no longer links a name to its field, which is why `EntryPropertyPopulator`
 * casts what it assigns. The pairs must therefore come straight from the checked table.
 * `Object.entries` keeps the order in which the properties were written there.
 */
type NamedField = readonly [name: keyof Entry, field: Field<unknown>];

/** The fields of each kind as a list, for code that treats all kinds alike. */
export const fieldsOf = Object.fromEntries(
  Object.entries(entryFields).map(([kind, fields]) => [kind, Object.entries(fields)]),
) as unknown as Readonly<Record<EntryKind, readonly NamedField[]>>;
