import { type XmlAttribute, XmlElement } from './XmlElement';

const noAttributes: readonly XmlAttribute[] = [];
const namePattern = /[^\s/>=<&"'!?]+/y;
const attributePattern = /\s+([^\s/>=<&"']+)\s*=\s*(?:"([^"<]*)"|'([^'<]*)')/y;
const tagEndPattern = /\s*(\/?)>/y;
const referencePattern = /&(?:#x([\da-fA-F]+);|#(\d+);|(\w+);)?/g;
const entities = new Map([
  ['amp', '&'],
  ['lt', '<'],
  ['gt', '>'],
  ['quot', '"'],
  ['apos', "'"],
]);

/**
 * Reads a document and gives its root element. Throws on broken tags, attributes and references, but is no check for
 * well-formedness: it lets pass, for example, characters and names that XML forbids.
 *
 * One reader of our own for all platforms: a phone's script engine has none, and published ones take three to six
 * times as long for a set. Entities that a document defines itself are refused, so none can grow.
 */
export function parseXml(source: string): XmlElement {
  const text = source.includes('\r') ? source.replace(/\r\n?/g, '\n') : source;
  const names = new Map<string, string>();
  const open: XmlElement[] = [];
  let current: XmlElement | undefined;
  let root: XmlElement | undefined;
  let position = text.charCodeAt(0) === 0xfeff ? 1 : 0;

  const fail = (reason: string): never => {
    throw new Error(`No XML: ${reason} in line ${text.slice(0, position).split('\n').length}`);
  };

  const find = (end: string, from: number): number => {
    const found = text.indexOf(end, from);
    return found < 0 ? fail(`"${end}" is missing`) : found;
  };

  const addText = (raw: string): void => {
    if (current) current.childNodes.push(raw);
    else if (raw.trim() !== '') fail('text outside the root element');
  };

  const match = (pattern: RegExp): RegExpExecArray | null => {
    pattern.lastIndex = position;
    const found = pattern.exec(text);
    if (found) position = pattern.lastIndex;
    return found;
  };

  const decode = (raw: string): string => {
    if (!raw.includes('&')) return raw;
    return raw.replace(
      referencePattern,
      (reference, hexadecimal?: string, decimal?: string, name?: string) => {
        if (name !== undefined) return entities.get(name) ?? fail(`unknown entity ${reference}`);
        const code = hexadecimal ? Number.parseInt(hexadecimal, 16) : Number(decimal);
        return code > 0 && code <= 0x10ffff
          ? String.fromCodePoint(code)
          : fail(`wrong reference ${reference}`);
      },
    );
  };

  const addElement = (name: string, attributes: readonly XmlAttribute[], isEmpty: boolean): void => {
    const element = new XmlElement(name, attributes);
    if (current) current.childNodes.push(element);
    else if (root) fail('a second root element');
    else root = element;
    if (isEmpty) return;
    if (current) open.push(current);
    current = element;
  };

  const readStartTag = (): void => {
    // Most tags are one of a few names without attributes: one look-up finds them.
    const close = find('>', position);
    const known = names.get(text.slice(position + 1, close));
    if (known !== undefined) {
      position = close + 1;
      addElement(known, noAttributes, false);
      return;
    }
    position += 1;
    const name = match(namePattern)?.[0] ?? fail('a tag without a name');
    if (!names.has(name)) names.set(name, name);
    const attributes: XmlAttribute[] = [];
    for (let attribute = match(attributePattern); attribute; attribute = match(attributePattern)) {
      attributes.push({ name: attribute[1]!, value: decode(attribute[2] ?? attribute[3]!) });
    }
    const end = match(tagEndPattern) ?? fail(`the tag "${name}" is not closed`);
    addElement(names.get(name)!, attributes, end[1] === '/');
  };

  const readEndTag = (): void => {
    const end = find('>', position);
    const name = text.slice(position + 2, end).trimEnd();
    if (!current || name !== current.nodeName) fail(`unexpected end of "${name}"`);
    current = open.pop();
    position = end + 1;
  };

  while (position < text.length) {
    const tag = text.indexOf('<', position);
    const end = tag < 0 ? text.length : tag;
    if (end > position) addText(decode(text.slice(position, end)));
    position = end;
    if (tag < 0) break;
    if (text.startsWith('</', tag)) readEndTag();
    else if (text.startsWith('<!--', tag)) position = find('-->', tag + 4) + 3;
    else if (text.startsWith('<?', tag)) position = find('?>', tag + 2) + 2;
    else if (text.startsWith('<![CDATA[', tag)) {
      position = find(']]>', tag) + 3;
      addText(text.slice(tag + 9, position - 3));
    } else if (text.startsWith('<!DOCTYPE', tag)) {
      position = find('>', tag) + 1;
      if (text.slice(tag, position).includes('[')) fail('a document type with declarations of its own');
    } else readStartTag();
  }
  if (current) fail(`"${current.nodeName}" is not closed`);
  return root ?? fail('no root element');
}
