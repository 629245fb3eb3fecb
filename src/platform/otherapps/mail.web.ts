import { readText } from '../files/files';
import type { Mail } from './mail';

/** A page cannot attach files to a mail. They are downloaded as one file, which the driver attaches himself. */
export async function composeMail({ to, subject, htmlBody, attachments }: Mail): Promise<string | undefined> {
  try {
    const { strToU8, zipSync } = await import('fflate');
    const files: Record<string, Uint8Array> = {};
    for (const { name, path } of attachments) files[name] = strToU8(await readText(path));
    if (attachments.length > 0) offerDownload('attachments.zip', zipSync(files));
    const body = new DOMParser().parseFromString(htmlBody, 'text/html').body.textContent;
    const query = `subject=${encodeURIComponent(subject)}&body=${encodeURIComponent(body)}`;
    window.location.href = `mailto:${encodeURIComponent(to)}?${query}`;
    return undefined;
  } catch (error) {
    return String(error);
  }
}

function offerDownload(name: string, data: Uint8Array<ArrayBuffer>): void {
  const link = document.createElement('a');
  link.href = URL.createObjectURL(new Blob([data], { type: 'application/zip' }));
  link.download = name;
  link.click();
  setTimeout(() => URL.revokeObjectURL(link.href), 60_000);
}
