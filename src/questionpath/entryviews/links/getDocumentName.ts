const lastPart = (text: string, separator: string) => text.slice(text.lastIndexOf(separator) + 1);

/** The ending of the document's name, which an address can have in its query or not at all. */
export function getExtension(uri: string): string {
  const [address = ''] = uri.split(/[?#]/);
  const fileName = lastPart(address, '/');
  const candidates = [uri, fileName].filter((text) => text.includes('.')).map((text) => lastPart(text, '.'));
  return candidates.find((candidate) => /^[a-z\d]+$/i.test(candidate)) ?? '';
}

/** The name under which a document is kept. Both parts come from the back office: neither may lead to another folder. */
export function getDocumentName(label: string, extension: string): string {
  const name = `${label}${extension && `.${extension}`}`.replace(/[/\\]/g, '_');
  return /^\.*$/.test(name) ? `document${name}` : name;
}
