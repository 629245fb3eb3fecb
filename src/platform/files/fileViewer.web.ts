import { base64ToBytes } from './base64';
import { readBase64 } from './files';

/** Kinds that a browser shows without running anything of them in this page. */
const shownKinds = ['application/pdf', 'image/png', 'image/jpeg'];

export async function openFile(path: string, mimeType = 'text/plain'): Promise<void> {
  const bytes = base64ToBytes(await readBase64(path));
  const type = shownKinds.includes(mimeType) ? mimeType : 'text/plain;charset=utf-8';
  const address = URL.createObjectURL(new Blob([bytes], { type }));
  window.open(address, '_blank', 'noopener');
  setTimeout(() => URL.revokeObjectURL(address), 60_000);
}
