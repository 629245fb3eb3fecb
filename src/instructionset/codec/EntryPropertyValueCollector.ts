/*
 * Flattens an entry into one list of values for its detail rows. A visit walks the field list of
 * the entry's kind, and the `insert` of each field calls back into the `insert...` methods here,
 * which turn the value into text and end in `insertString`. The remaining methods build the small
 * XML texts that message parts are stored as. Rows add up over visits, so one collector can serve
 * many entries.
 */
import {
  type BufferReference,
  BufferType,
  type Entry,
  type InstructionReference,
  type Mask,
  type MessagePart,
  PlanningLevelType,
  type TextPart,
} from 'questionpath';
import { instructionSetXmlTags as tags } from '../xml/instructionSetXmlTags';
import { AlikeEntryVisitor, type EntryKind } from './AlikeEntryVisitor';
import { EntryPropertyType as Code } from './EntryPropertyType';
import { fieldsOf } from './entryFields';

/**
 * Turns the visited entry into its rows of `IS_EntryDetail`: entry id, property code and value, one row after
 * another. `EntryPropertyPopulator` reads them back.
 */
export class EntryPropertyValueCollector extends AlikeEntryVisitor {
  /**
   * Three values make a row here, and `EntryPropertyValueCollector_V2` puts a fourth in front.
   * Code that cuts the list into rows has to know the width.
   */
  readonly values: (number | string)[] = [];

  override visitEntry(entry: Entry, kind: EntryKind): void {
    // A field without `insert` adds no row.
    for (const [name, field] of fieldsOf[kind]) field.insert?.(this, entry, entry[name]);
  }

  insertTextMask(entry: Entry, mask: Mask | undefined): void {
    // Without a mask there are no rows; with one there are two, even if the expression is
    // undefined and stored as an empty text.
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
    // No rows for a missing reference: the reader takes the missing type as the sign that there is
    // none.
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
    // An undefined level leaves no row, unlike `insertNumber`, which would store 0 for it.
    if (level !== undefined && level !== PlanningLevelType.Undefined) this.insertNumber(entry, code, level);
  }

  insertNumber(entry: Entry, code: Code, value: number | undefined): void {
    // An undefined number becomes the text `0`, so the row exists and the reader's fallback does
    // not apply.
    this.insertString(entry, code, String(value ?? 0));
  }

  insertBoolean(entry: Entry, code: Code, value: boolean | undefined): void {
    this.insertString(entry, code, value ? '1' : '0');
  }

  /**
   * Each row has to be added through this method, because `EntryPropertyValueCollector_V2`
   * overrides it to put the version first. A push elsewhere would shift the values of the rows
   * after it.
   */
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
    // Neither undefined nor 0 gets an element, so text id 0 is the same as no fixed text.
    if (fixedTextId) text += this.addTag(tags.XML_TEXT_FIX, fixedTextId);
    if (textBuffer) {
      // The type is written by name, not by number: index 4 of type Int gives the elements for `4`
      // and `int`.
      const index = this.addTag(tags.XML_BUFFER_INDEX, textBuffer.index);
      const type = this.addTag(tags.XML_BUFFER_TYPE, this.getBufferTypeString(textBuffer.type));
      text += this.addTag(tags.XML_TEXT_BUFFER, index + type);
    }
    return text;
  }

  private serializeNewLine({ newLineAfter }: TextPart | MessagePart): string {
    // False is written out; undefined alone leaves the element away.
    return newLineAfter === undefined ? '' : this.addTag(tags.XML_NEW_LINE_AFTER, newLineAfter);
  }
}
