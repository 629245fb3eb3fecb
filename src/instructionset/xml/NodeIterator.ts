import type { XmlElement, XmlNode } from '@/core/xml/XmlElement';
import { instructionSetXmlTags } from './instructionSetXmlTags';

const tags = new Map<string, InstructionSetXmlTag>();

/** Iterates over the child elements of a node and skips the texts between them. */
export class NodeIterator implements Iterable<XmlElement> {
  readonly nodes: readonly XmlNode[];
  /** The current element. */
  node?: XmlElement;
  /** The position of the current element among the elements. */
  index = -1;
  private position = 0;

  constructor(node: XmlElement) {
    this.nodes = node.childNodes;
  }

  moveToNext(): XmlElement | undefined {
    this.index += 1;
    this.node = undefined;
    while (!this.node && this.position < this.nodes.length) {
      const next = this.nodes[this.position];
      if (typeof next === 'object') this.node = next;
      this.position += 1;
    }
    return this.node;
  }

  *[Symbol.iterator](): Generator<XmlElement> {
    for (let node = this.moveToNext(); node; node = this.moveToNext()) yield node;
  }
}

export type InstructionSetXmlTag = (typeof instructionSetXmlTags)[keyof typeof instructionSetXmlTags];
for (const tag of Object.values(instructionSetXmlTags)) tags.set(tag, tag).set(tag.toLowerCase(), tag);

/** The name of the element as this code spells it, whatever case the document uses. Undefined for an unknown name. */
export function tagOf({ nodeName }: XmlElement): InstructionSetXmlTag | undefined {
  return tags.get(nodeName) ?? tags.get(nodeName.toLowerCase());
}
