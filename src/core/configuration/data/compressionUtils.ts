import { gzipToBase64, inflateBase64 } from '@/platform/files/compression';
import { ConfigurationSender, type LogFileContext } from './ConfigurationSender';
import { configurationMessageTypes } from './configurationMessageTypes';

/** The value that the backend wrote as JSON, packed with zlib and then as base64. Throws on anything else. */
export function decompressUsingInflate<Value>(text: string): Value {
  return JSON.parse(inflateBase64(text)) as Value;
}

/**
 * Packs the text of a log file and uploads it. The file is deleted when the backend has accepted it. One that cannot be
 * packed or sent stays for a later request.
 */
export async function decompressUsingInflateLogFile(
  text: string,
  featureName: string,
  fileEntry: LogFileContext['fileName'],
): Promise<void> {
  let file: string;
  try {
    file = gzipToBase64(text);
  } catch {
    return;
  }
  ConfigurationSender(configurationMessageTypes.sendLogFile, file, {
    featureName,
    fileName: fileEntry,
  }).catch(() => {});
}
