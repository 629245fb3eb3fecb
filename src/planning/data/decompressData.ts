import { base64ToText } from '../../platform/base64';

/** What the backend wrote as JSON and then as base64, such as the configuration of a planning item. */
export function decompressData(text: string | null | undefined): unknown {
  return text ? JSON.parse(base64ToText(text)) : '';
}
