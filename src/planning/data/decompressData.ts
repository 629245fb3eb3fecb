import { strFromU8, strToU8 } from 'fflate';

/** What the backend wrote as JSON and then as base64, such as the configuration of a planning item. */
export function decompressData(text: string | null | undefined): unknown {
  return text ? JSON.parse(strFromU8(strToU8(atob(text), true))) : '';
}
