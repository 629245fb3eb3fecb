/*
 * Describes the fields that need more than one value or a format of their own. Each description
 * can hold up to three steps: `parse` turns an XML element into the value, `insert` writes the
 * value through the row collector, and `read` rebuilds it from the stored properties. `insert` and
 * `read` of a field must agree on codes and text format. For elements that can repeat, `parse`
 * gets the value so far as `before` and returns it extended, or unchanged if the element is
 * incomplete.
 */
import {
  ActionType,
  type BufferReference,
  Mask,
  type MessagePart,
  ModuleViewData,
  NextQuestionPathAction,
  NumericCompare,
  NumericCompareType,
  PlanningColumnIdType,
  SearchArgument,
  StcOther,
  type TextPart,
} from 'questionpath';
import type { XmlElement } from '@/core/xml/XmlElement';
import { InstructionSetXmlParserHelper } from '../xml/InstructionSetXmlParserHelper';
import { instructionSetXmlTags as tags } from '../xml/instructionSetXmlTags';
import { NodeIterator } from '../xml/NodeIterator';
import { XmlParserBase } from '../xml/XmlParserBase';
import { EntryPropertyType as Code } from './EntryPropertyType';
import type { Field } from './fieldFormats';

/**
 * These functions are taken off their classes and called without an object, so they must not
 * depend on `this`.
 */
const { getInteger, getString, nameEquals } = XmlParserBase;
const { getMessageParts, getTextParts, parseBufferReference, parseInstructionReference } =
  InstructionSetXmlParserHelper;

/* Fields with several values, or with a format that no other field has. */

export const mask: Field<Mask | undefined> = {
  tag: tags.XML_MASK,
  parse: parseMask,
  // The codes for the text and the expression are fixed inside `insertTextMask`. `stcOther` writes
  // its mask under the same codes, so a kind of entry can have one of the two fields but not both.
  insert: (rows, entry, value) => rows.insertTextMask(entry, value),
  read: (properties) => properties.getTextMask(),
};

/**
 * Also used by `stcOther` for the mask inside its element. An element without a known child gives
 * text id -1 and no expression, which is stored but read back as no mask.
 */
function parseMask(element: XmlElement): Mask {
  const read = new Mask(-1, undefined);
  for (const child of new NodeIterator(element)) {
    if (nameEquals(child, tags.XML_TEXTID)) read.textId = getInteger(child, read.textId);
    // The back office breaks long expressions into several lines.
    else if (nameEquals(child, tags.XML_REGEX)) read.regex = getString(child).replace(/[\n\r\t]/g, '');
  }
  return read;
}

export const numericCompare: Field<NumericCompare | undefined> = {
  tag: tags.XML_COMPARE,
  // The children can come in any order, so the two halves are gathered first. A comparison needs
  // both its method and its buffer; with one of them missing the field becomes undefined.
  parse(element) {
    let compareType: number | undefined;
    let compareBuffer: BufferReference | undefined;
    for (const child of new NodeIterator(element)) {
      if (nameEquals(child, tags.XML_COMPARE_METHOD)) compareType = getInteger(child, compareType);
      else if (nameEquals(child, tags.XML_STORAGE)) compareBuffer = parseBufferReference(child);
    }
    return compareType === undefined || !compareBuffer
      ? undefined
      : new NumericCompare(compareType, compareBuffer);
  },
  insert(rows, entry, value) {
    if (!value) return;
    rows.insertNumber(entry, Code.COMPARE_TYPE, value.compareType);
    // With no buffer there would be no rows for it, and `read` would then drop the comparison.
    rows.insertBufferReference(
      entry,
      value.compareBuffer,
      Code.COMPARE_BUFFER_INDEX,
      Code.COMPARE_BUFFER_TYPE,
    );
  },
  read(properties) {
    // The buffer decides whether there is a comparison. The compare type cannot, because it falls
    // back to 0 when its row is missing.
    const buffer = properties.getBufferReference(Code.COMPARE_BUFFER_INDEX, Code.COMPARE_BUFFER_TYPE);
    return buffer && new NumericCompare(properties.getNumber(Code.COMPARE_TYPE), buffer);
  },
};

export const nextAction: Field<NextQuestionPathAction | undefined> = {
  tag: tags.XML_NEXT_QP_ACTION_ID,
  parse(element) {
    // An empty element still gives an action, with id 0 and the type `Activity`.
    const action = new NextQuestionPathAction(0, ActionType.Activity);
    for (const child of new NodeIterator(element)) {
      if (nameEquals(child, tags.XML_ACTIONID)) action.actionId = getInteger(child, action.actionId);
      else if (nameEquals(child, tags.XML_ACTION_TYPE))
        action.actionType = getInteger(child, action.actionType);
    }
    return action;
  },
  insert(rows, entry, value) {
    // No rows are written for a missing action. Reading does not restore the undefined: see
    // `read`.
    if (!value) return;
    rows.insertNumber(entry, Code.NEXT_QP_ACTION_ID, value.actionId);
    rows.insertNumber(entry, Code.NEXT_QP_ACTION_TYPE, value.actionType);
  },
  /** An entry without a next action gets the action 0 of type 0. */
  read: (properties) =>
    new NextQuestionPathAction(
      properties.getNumber(Code.NEXT_QP_ACTION_ID),
      properties.getNumber(Code.NEXT_QP_ACTION_TYPE),
    ),
};

/** Not stored in the database. */
export const viewData: Field<ModuleViewData[]> = {
  tag: tags.XML_VIEW_PROPERTY,
  // Each element holds one key and one value. Two complete elements give a list of two, and one
  // without a key or value leaves the list as it was.
  parse(element, before) {
    let key: number | undefined;
    let value: string | undefined;
    for (const child of new NodeIterator(element)) {
      if (nameEquals(child, tags.XML_VIEW_PROPERTY_KEY)) key = getInteger(child, key);
      else if (nameEquals(child, tags.XML_VIEW_PROPERTY_VALUE)) value = getString(child);
    }
    return key === undefined || value === undefined ? before : [...before, new ModuleViewData(key, value)];
  },
};

export const searchArguments: Field<SearchArgument[] | undefined> = {
  tag: tags.XML_SEARCH_ARGUMENTS,
  // Each element adds one argument to the list. `Unknown` marks that no column was read, and such
  // an argument is dropped, since it would not say what to search in. A missing compare method
  // leaves `GreaterThanOrEqualTo`.
  parse(element, before) {
    const read = new SearchArgument(
      PlanningColumnIdType.Unknown,
      undefined,
      NumericCompareType.GreaterThanOrEqualTo,
    );
    for (const child of new NodeIterator(element)) {
      if (nameEquals(child, tags.XML_COLUMN_ID)) read.column = getInteger(child, read.column);
      else if (nameEquals(child, tags.XML_STORAGE)) read.storage = parseBufferReference(child);
      else if (nameEquals(child, tags.XML_COMPARE)) read.compareType = getInteger(child, read.compareType);
    }
    return read.column === PlanningColumnIdType.Unknown ? before : [...(before ?? []), read];
  },
  // The whole list goes into one row as JSON. An undefined list is stored as an empty text and
  // comes back as an empty list, so the difference between the two is lost.
  insert: (rows, entry, value) =>
    rows.insertString(entry, Code.SEARCH_ARGUMENTS, value && JSON.stringify(value)),
  read: (properties) => properties.getSearchArguments(),
};

/** The ids of the entries that load the items to select from. */
export const loadTableContentReferences: Field<number[] | undefined> = {
  tag: tags.XML_LTC_REF,
  // Each element carries one id. The default makes the first element start a new list; if that one
  // has no id, the field becomes an empty list, not undefined.
  parse(element, before = []) {
    const id = getInteger(element, undefined);
    return id === undefined ? before : [...before, id];
  },
  // The ids 12 and 15 are stored as `12,15`. An empty list is stored as an empty text, and an
  // undefined one gets no row; both are read as an empty list.
  insert(rows, entry, value) {
    if (value) rows.insertString(entry, Code.LTC_REFERENCES, value.join(','));
  },
  read: (properties) => properties.getNumberArray(properties.getString(Code.LTC_REFERENCES)),
};

export const stcOther: Field<StcOther | undefined> = {
  tag: tags.XML_OTHER,
  parse(element, before) {
    // The -1 marks that no text id was read. The test at the end relies on it, because 0 counts
    // there as an id that was given.
    const read = new StcOther(-1, undefined, undefined);
    for (const child of new NodeIterator(element)) {
      if (nameEquals(child, tags.XML_TEXTID)) read.textId = getInteger(child, read.textId);
      else if (nameEquals(child, tags.XML_REGEX)) read.mask = parseMask(child);
      else if (nameEquals(child, tags.XML_ISREF)) read.otherReference = parseInstructionReference(child, 0);
    }
    // One of the three parts is enough. An element with none of them keeps the value from before.
    return read.textId !== -1 || read.mask || read.otherReference ? read : before;
  },
  insert(rows, entry, value) {
    if (!value) return;
    rows.insertNumber(entry, Code.OTHER_TEXT_ID, value.textId);
    // Both calls add nothing when their part is missing, while the text id gets its row even when
    // it is -1.
    rows.insertTextMask(entry, value.mask);
    rows.insertInstructionReference(entry, value.otherReference, Code.OTHER_TYPE, Code.OTHER_ID);
  },
  read(properties) {
    const textId = properties.getNumber(Code.OTHER_TEXT_ID, -1);
    const textMask = properties.getTextMask();
    const otherReference = properties.getInstructionReference(Code.OTHER_TYPE, Code.OTHER_ID);
    // A stored text id of -1 does not count, but the object keeps it if a mask or a reference is
    // there.
    return textId > 0 || textMask || otherReference
      ? new StcOther(textId, textMask, otherReference)
      : undefined;
  },
};

/** `FinishedBuilding` reads the parts after all other elements, because they can come in any order. */
export const textParts = (tag: string, code: Code): Field<TextPart[]> => ({
  // The parts are stored in one row as XML elements one after another, without an element around
  // them. The tag used here has to be the one that `read` looks for, so both take it from the same
  // parameter.
  insert: (rows, entry, parts) =>
    rows.insertString(entry, code, parts.map((part) => rows.serializeTextPart(tag, part)).join('')),
  read: (properties) => getTextParts(tag, properties.getString(code, '')),
});

/**
 * There is no tag or `parse` here, so this description covers the database side alone. The tag of
 * a part is set in `serializeMessagePart`, and a missing row is read as an empty text.
 */
export const messageParts: Field<MessagePart[]> = {
  insert: (rows, entry, parts) =>
    rows.insertString(
      entry,
      Code.TEXT_PARTS_MESSAGE,
      parts.map((part) => rows.serializeMessagePart(part)).join(''),
    ),
  read: (properties) => getMessageParts(properties.getString(Code.TEXT_PARTS_MESSAGE, '')),
};
