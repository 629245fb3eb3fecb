import type { DownloadProgress } from './downloads';

/** The content of an address, in the pieces in which it arrived. Rejects unless the status is from 200 to 299. */
export async function fetchDownload(address: string, onProgress?: DownloadProgress): Promise<Uint8Array[]> {
  const response = await fetch(address, { cache: 'no-store' });
  if (!response.ok) throw new Error(`${address} answered ${response.status}`);
  const total = Number(response.headers.get('Content-Length') ?? -1);
  const chunks: Uint8Array[] = [];
  let received = 0;
  const reader = response.body?.getReader();
  for (let part = await reader?.read(); part && !part.done; part = await reader?.read()) {
    chunks.push(part.value);
    received += part.value.length;
    onProgress?.(received, total);
  }
  return chunks;
}
