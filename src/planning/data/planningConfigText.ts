import { LogFeatures } from '../../core/logging/LogFeatures';
import { logger } from '../../core/logging/logger';
import { bytesToBase64 } from '../../platform/base64';
import { decompressData } from './decompressData';

/** The settings of an item; an empty record when there are none or they cannot be read. */
export function decompressParseJson(text: string | null | undefined): Record<string, unknown> {
  try {
    return (decompressData(text) || {}) as Record<string, unknown>;
  } catch (error) {
    logFailure(error);
    return {};
  }
}

/** Settings as they are stored. What is no JSON becomes the empty text. */
export function compressParseJson(jsonText: string | null | undefined): string {
  if (!jsonText) return '';
  try {
    return bytesToBase64(new TextEncoder().encode(JSON.stringify(JSON.parse(jsonText))));
  } catch (error) {
    logFailure(error);
    return '';
  }
}

function logFailure(error: unknown): void {
  logger.error(LogFeatures.PLANNING, 'planningDbHelper | decompressParseJson | error: ', error);
}
