import { base64ToBytes } from './base64';
import { readBase64 } from './files';

/** Kinds that a browser shows without running anything of them in this page. */
const shownKinds = ['application/pdf', 'image/png', 'image/jpeg'];

/** What a browser cannot show is saved, for the program that the driver has for it. */
export async function openFile(path: string, mimeType = 'text/plain'): Promise<void> {
  const bytes = base64ToBytes(await readBase64(path));
  const type = mimeType.startsWith('text/') ? 'text/plain;charset=utf-8' : mimeType;
  const address = URL.createObjectURL(new Blob([bytes], { type }));
  if (type !== mimeType || shownKinds.includes(type)) window.open(address, '_blank', 'noopener');
  else Object.assign(document.createElement('a'), { href: address, download: path.split('/').pop() }).click();
  setTimeout(() => URL.revokeObjectURL(address), 60_000);
}
