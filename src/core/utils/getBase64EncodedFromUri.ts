import { readBase64 } from '@/platform/files/files';

export function getBase64EncodedFromUri(uri: string): Promise<string> {
  return readBase64(uri);
}
