import { XMLParser } from 'fast-xml-parser';

type XmlNode = Record<string, XmlNode[]> & { '#text'?: string };

const parser = new XMLParser({
  preserveOrder: true,
  parseTagValue: false,
  ignoreDeclaration: true,
  ignorePiTags: true,
});

export interface NavigationAppSetting {
  name?: string;
  uri?: string;
  package?: string;
  /** -1: the driver's fleet has chosen no navigation app. */
  action: string | -1;
}

/** Reads the navigation app from the first four elements of the document, whatever their names. */
export function mapNavigationApp(xml: string | undefined): NavigationAppSetting {
  if (!xml?.trim()) return { action: -1 };
  const [root] = parser.parse(xml, true) as XmlNode[];
  const [name, uri, app, action] = childElements(root).map(textOf);
  if (name === undefined || uri === undefined || app === undefined || action === undefined) {
    throw new Error('The navigation setting has fewer than four elements');
  }
  return { name, uri, package: app, action };
}

function childElements(node: XmlNode | undefined): XmlNode[] {
  return contentOf(node).filter((child) => child['#text'] === undefined);
}

function textOf(node: XmlNode): string {
  return contentOf(node)
    .map((child) => child['#text'] ?? textOf(child))
    .join('');
}

/** A node has one member with its content, beside the one with its attributes. */
function contentOf(node: XmlNode | undefined): XmlNode[] {
  return Object.values(node ?? {}).find(Array.isArray) ?? [];
}
