import { readBase64 } from '../../platform/files';

export function getBase64EncodedFromUri(uri: string): Promise<string> {
  return readBase64(uri);
}
