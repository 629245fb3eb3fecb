/** What the backend wrote as JSON and then as base64, such as the configuration of a planning item. */
export function decompressData(text: string | null | undefined): unknown {
  if (!text) return '';
  const bytes = Uint8Array.from(atob(text), (letter) => letter.charCodeAt(0));
  return JSON.parse(new TextDecoder().decode(bytes));
}
