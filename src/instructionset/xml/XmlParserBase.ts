import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import { serializeXml, XmlElement, type XmlNode } from '@/core/xml/XmlElement';
import { instructionSetXmlTags } from './instructionSetXmlTags';

/** Reads single nodes of an instruction set. For a text that is no number: NaN, or the value of an absent element. */
export class XmlParserBase {
  static readonly XML_TRUESTRING = instructionSetXmlTags.XML_TRUESTRING;

  static isElementNode(node: XmlNode): node is XmlElement {
    return node instanceof XmlElement;
  }

  /** Ignores case. */
  static nameEquals(node: XmlElement, name: string): boolean {
    return equalsInAnyCase(node.nodeName, name);
  }

  static getBoolean(node: XmlElement): boolean {
    return equalsInAnyCase(node.textContent, XmlParserBase.XML_TRUESTRING);
  }

  static getInteger(node: XmlElement): number;
  static getInteger<Absent extends number | undefined>(node: XmlElement, absent: Absent): number | Absent;
  static getInteger(node: XmlElement, absent: number | undefined = Number.NaN): number | undefined {
    const number = Number.parseInt(node.textContent, 10);
    return Number.isNaN(number) ? absent : number;
  }

  static getLong(node: XmlElement): number {
    return XmlParserBase.getInteger(node);
  }

  static getDouble(node: XmlElement, absent = Number.NaN): number {
    const number = Number.parseFloat(node.textContent);
    return Number.isNaN(number) ? absent : number;
  }

  static getString(node: XmlElement): string {
    return node.textContent;
  }

  /** The id in the first attribute, whatever its name. */
  static getLongAttributeId(node: XmlElement): number {
    const attribute = node.attributes[0];
    if (!attribute) throw new Error(`The element "${node.nodeName}" has no attribute with its id`);
    return Number.parseInt(attribute.value, 10);
  }

  static nodeToString(node: XmlElement): string {
    try {
      return serializeXml(node);
    } catch (error) {
      logger.error(LogFeatures.QUESTIONPATH, 'XmlParserBase | nodeToString failed - Reason: ', error);
      return '';
    }
  }
}

/** Compares the lengths first: this is called for every element with every possible name. */
function equalsInAnyCase(text: string, other: string): boolean {
  return text === other || (text.length === other.length && text.toLowerCase() === other.toLowerCase());
}
