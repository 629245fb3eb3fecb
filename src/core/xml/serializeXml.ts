import type { XmlNode } from './XmlElement';

const escapes: Record<string, string> = { '&': '&amp;', '<': '&lt;', '>': '&gt;', '"': '&quot;' };

/** The node as XML text: no declaration, no added blanks. */
export function serializeXml(node: XmlNode): string {
  if (typeof node === 'string') return escapeXml(node);
  const attributes = node.attributes.map(({ name, value }) => ` ${name}="${escapeXml(value)}"`).join('');
  return `<${node.nodeName}${attributes}>${node.childNodes.map(serializeXml).join('')}</${node.nodeName}>`;
}

function escapeXml(text: string): string {
  return text.replace(/[&<>"]/g, (character) => escapes[character]!);
}
