import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import { base64ToText, bytesToBase64 } from '@/platform/files/base64';

/** The settings of an item; an empty record if there are none, or they cannot be read. */
export function decompressParseJson(text: string | null | undefined): Record<string, unknown> {
  try {
    return (decompressData(text) || {}) as Record<string, unknown>;
  } catch (error) {
    logFailure(error);
    return {};
  }
}

/** Encodes settings as they are stored. A text that is no JSON becomes the empty text. */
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

/** Reads a value that the backend has written as base64 of JSON, such as the configuration of a planning item. */
export function decompressData(text: string | null | undefined): unknown {
  return text ? JSON.parse(base64ToText(text)) : '';
}
