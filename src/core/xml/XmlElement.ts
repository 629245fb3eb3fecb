const escapes: Record<string, string> = { '&': '&amp;', '<': '&lt;', '>': '&gt;', '"': '&quot;' };

/** An element or a piece of text. Comments and processing instructions are not kept. */
export type XmlNode = XmlElement | string;

export interface XmlAttribute {
  name: string;
  value: string;
}

export class XmlElement {
  constructor(
    public readonly nodeName: string,
    /** In the order of the document. */
    public readonly attributes: readonly XmlAttribute[],
    public readonly childNodes: XmlNode[] = [],
  ) {}

  /** All text in the element, that of its descendants included. */
  get textContent(): string {
    const { childNodes } = this;
    if (childNodes.length === 1 && typeof childNodes[0] === 'string') return childNodes[0];
    let text = '';
    for (const child of childNodes) text += typeof child === 'string' ? child : child.textContent;
    return text;
  }
}

/** The node as XML text: no declaration, no added blanks. */
export function serializeXml(node: XmlNode): string {
  if (typeof node === 'string') return escapeXml(node);
  const attributes = node.attributes.map(({ name, value }) => ` ${name}="${escapeXml(value)}"`).join('');
  return `<${node.nodeName}${attributes}>${node.childNodes.map(serializeXml).join('')}</${node.nodeName}>`;
}

function escapeXml(text: string): string {
  return text.replace(/[&<>"]/g, (character) => escapes[character]!);
}
