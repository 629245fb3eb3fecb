import { parseXml } from '@/core/xml/parseXml';
import { XmlElement } from '@/core/xml/XmlElement';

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
  const elements = parseXml(xml).childNodes.filter((node) => node instanceof XmlElement);
  const [name, uri, app, action] = elements.map((element) => element.textContent);
  if (name === undefined || uri === undefined || app === undefined || action === undefined) {
    throw new Error('The navigation setting has fewer than four elements');
  }
  return { name, uri, package: app, action };
}
