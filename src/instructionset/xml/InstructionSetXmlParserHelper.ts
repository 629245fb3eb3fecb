/*
 * Builds references and message parts from XML. The reference readers take a parsed element,
 * ignore the case of names, and let the last of several equal children win. The part readers take
 * a string of sibling elements, parse it themselves, match names exactly and use the first
 * matching child. Both ways share BufferTypeFromString for the type of a buffer.
 */
import {
  BufferReference,
  BufferType,
  FontStyleType,
  InstructionReference,
  InstructionType,
  MessagePart,
  TextPart,
} from 'questionpath';
import { parseXml } from '@/core/xml/parseXml';
import type { XmlElement, XmlNode } from '@/core/xml/XmlElement';
import { instructionSetXmlTags as tags } from './instructionSetXmlTags';
import { NodeIterator } from './NodeIterator';
import { XmlParserBase } from './XmlParserBase';

/** Reads structures that occur in many places of an instruction set. */
export class InstructionSetXmlParserHelper extends XmlParserBase {
  /** `index` is the position of the reference in its question path, or that of its option. */
  static parseInstructionReference(node: XmlNode, index: number): InstructionReference | undefined {
    // Text nodes are plain strings without children, so they are turned away before the iteration.
    if (!XmlParserBase.isElementNode(node)) return undefined;
    let type: number = InstructionType.Unknown;
    let id = 0;
    for (const child of new NodeIterator(node)) {
      if (XmlParserBase.nameEquals(child, tags.XML_INSTRUCTION)) type = XmlParserBase.getInteger(child, type);
      else if (XmlParserBase.nameEquals(child, tags.XML_ID)) id = XmlParserBase.getInteger(child, id);
    }
    // NaN, from a type that is not a number, counts as no type.
    return type ? new InstructionReference(type, id, index) : undefined;
  }

  static parseBufferReference(node: XmlElement): BufferReference | undefined {
    // The value -1 marks an index that was not found. Index 0 is a real buffer, so the test at the
    // end must compare with -1 and not check for truthiness.
    let index = -1;
    let type = BufferType.String;
    for (const child of new NodeIterator(node)) {
      if (XmlParserBase.nameEquals(child, tags.XML_BUFFER_INDEX))
        index = XmlParserBase.getInteger(child, index);
      else if (XmlParserBase.nameEquals(child, tags.XML_BUFFER_TYPE)) {
        type = InstructionSetXmlParserHelper.BufferTypeFromString(XmlParserBase.getString(child));
      }
    }
    return index === -1 ? undefined : new BufferReference(index, type);
  }

  /**
   * Compares exactly, so "Int" or an unknown word gives String, the same type as when none is
   * stated.
   */
  static BufferTypeFromString(word: string): BufferType {
    if (word === 'int') return BufferType.Int;
    return word === 'double' ? BufferType.Double : BufferType.String;
  }

  /** The parts of an info message in their order. */
  static getTextParts(tag: string, text: string): TextPart[] {
    return readParts(tag, text).map(
      (part) =>
        new TextPart(
          getPartNumber(part, tags.XML_ORDER, 0),
          getPartNumber(part, tags.XML_TEXT_FIX, 0),
          getPartBuffer(part),
          getPartNumber(part, tags.XML_FONT_STYLE, FontStyleType.Regular),
          getPartText(part, tags.XML_NEW_LINE_AFTER) === tags.XML_TRUESTRING,
        ),
    );
  }

  /** The parts of a text message in their order. */
  static getMessageParts(text: string): MessagePart[] {
    return readParts(tags.XML_MESSAGE_PART, text).map(
      (part) =>
        new MessagePart(
          getPartNumber(part, tags.XML_ORDER, 0),
          getPartNumber(part, tags.XML_TEXT_FIX, 0),
          getPartBuffer(part),
          getPartText(part, tags.XML_NEW_LINE_AFTER) === tags.XML_TRUESTRING,
        ),
    );
  }
}

/** The parts have no common parent element in `text`. Their names are case-sensitive. */
function readParts(tag: string, text: string): XmlElement[] {
  // The text is wrapped in one root element because an XML document can have only one. Sorting is
  // stable: parts with equal order, including those without one, which count as 0, stay in
  // document order.
  if (text === '') return [];
  return [...new NodeIterator(parseXml(`<parts>${text}</parts>`))]
    .filter((part) => part.nodeName === tag)
    .sort(
      (first, second) => getPartNumber(first, tags.XML_ORDER, 0) - getPartNumber(second, tags.XML_ORDER, 0),
    );
}

/**
 * Stops at the first child with exactly this name; later ones are ignored.
 */
function getPartChild(part: XmlElement, name: string): XmlElement | undefined {
  for (const child of new NodeIterator(part)) if (child.nodeName === name) return child;
  return undefined;
}

function getPartText(part: XmlElement, name: string): string | undefined {
  return getPartChild(part, name)?.textContent;
}

function getPartNumber(part: XmlElement, name: string, fallback: number): number {
  const text = getPartText(part, name);
  // The fallback covers a missing or empty element. The text "0" is not empty, so it is read as 0
  // even where the fallback is another number.
  return text ? Number.parseInt(text, 10) : fallback;
}

function getPartBuffer(part: XmlElement): BufferReference | undefined {
  const buffer = getPartChild(part, tags.XML_TEXT_BUFFER);
  if (!buffer) return undefined;
  const type = InstructionSetXmlParserHelper.BufferTypeFromString(
    getPartText(buffer, tags.XML_BUFFER_TYPE) ?? '',
  );
  // A buffer element without an index refers to buffer 0 here, whereas parseBufferReference
  // returns undefined in that case.
  return new BufferReference(getPartNumber(buffer, tags.XML_BUFFER_INDEX, 0), type);
}
