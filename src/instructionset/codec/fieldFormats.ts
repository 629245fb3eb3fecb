import type { BufferReference, Entry, InstructionReference } from 'questionpath';
import type { XmlElement } from '@/core/xml/XmlElement';
import { InstructionSetXmlParserHelper } from '../xml/InstructionSetXmlParserHelper';
import type { InstructionSetXmlTag } from '../xml/NodeIterator';
import { XmlParserBase } from '../xml/XmlParserBase';
import type { EntryPropertyPopulator } from './EntryPropertyPopulator';
import type { EntryPropertyType as Code } from './EntryPropertyType';
import type { EntryPropertyValueCollector } from './EntryPropertyValueCollector';

const { getBoolean, getDouble, getInteger, getString } = XmlParserBase;
const { parseBufferReference, parseInstructionReference } = InstructionSetXmlParserHelper;

/** How a field of an entry is read from the instruction set, written to the database and read from there. */
export interface Field<Value> {
  /** The element of the field in the instruction set, if it has one of its own. */
  readonly tag?: InstructionSetXmlTag;
  /** `before` is the value so far, because an element can occur more than once. */
  parse?(element: XmlElement, before: Value): Value;
  insert?(rows: EntryPropertyValueCollector, entry: Entry, value: Value): void;
  read?(properties: EntryPropertyPopulator): Value;
}

type Tag = InstructionSetXmlTag;

/** `absent` is the value when the entry has no row for the field. */
export const number = (tag: Tag | undefined, code: Code, absent = 0): Field<number> => ({
  tag,
  parse: (element, before) => getInteger(element, before),
  insert: (rows, entry, value) => rows.insertNumber(entry, code, value),
  read: (properties) => properties.getNumber(code, absent),
});

export const realNumber = (tag: Tag, code: Code): Field<number> => ({
  ...number(tag, code),
  parse: (element, before) => getDouble(element, before),
});

/** A planning level. `Undefined` has no row. */
export const level = (tag: Tag, code: Code): Field<number> => ({
  ...number(tag, code),
  insert: (rows, entry, value) => rows.insertPlanningLevelType(entry, code, value),
});

export const flag = (tag: Tag, code: Code): Field<boolean> => ({
  tag,
  parse: (element) => getBoolean(element),
  insert: (rows, entry, value) => rows.insertBoolean(entry, code, value),
  read: (properties) => properties.getBoolean(code),
});

/** A flag with a column of its own in `IS_Entry`. */
export const flagOfRow = (tag: Tag): Field<boolean> => ({ tag, parse: (element) => getBoolean(element) });

export const text = (tag: Tag, code: Code): Field<string | undefined> => ({
  tag,
  parse: (element) => getString(element),
  insert: (rows, entry, value) => rows.insertString(entry, code, value),
  read: (properties) => properties.getString(code),
});

export const buffer = (tag: Tag, indexCode: Code, typeCode: Code): Field<BufferReference | undefined> => ({
  tag,
  parse: (element) => parseBufferReference(element),
  insert: (rows, entry, value) => rows.insertBufferReference(entry, value, indexCode, typeCode),
  read: (properties) => properties.getBufferReference(indexCode, typeCode),
});

export const reference = (
  tag: Tag,
  typeCode: Code,
  idCode: Code,
): Field<InstructionReference | undefined> => ({
  tag,
  parse: (element) => parseInstructionReference(element, 0),
  insert: (rows, entry, value) => rows.insertInstructionReference(entry, value, typeCode, idCode),
  read: (properties) => properties.getInstructionReference(typeCode, idCode),
});

/** For a field of the base class that this kind of entry does not use. */
export const unused: Field<never> = {};
