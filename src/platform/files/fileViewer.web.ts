import { base64ToBytes } from './base64';
import { readBase64 } from './files';

/** Types that a browser can show without running any part of them in this page. */
const shownKinds = ['application/pdf', 'image/png', 'image/jpeg'];

/** A file of another type is downloaded, so that the driver can open it with another program. */
export async function openFile(path: string, mimeType = 'text/plain'): Promise<void> {
  const bytes = base64ToBytes(await readBase64(path));
  const type = mimeType.startsWith('text/') ? 'text/plain;charset=utf-8' : mimeType;
  const address = URL.createObjectURL(new Blob([bytes], { type }));
  if (type !== mimeType || shownKinds.includes(type)) window.open(address, '_blank', 'noopener');
  else Object.assign(document.createElement('a'), { href: address, download: path.split('/').pop() }).click();
  setTimeout(() => URL.revokeObjectURL(address), 60_000);
}
