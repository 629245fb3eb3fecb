import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import { keyValueStore } from '@/platform/storage/keyValueStore';

/** Stores a text. A failure is only logged, since it must not break off a sign-in. */
export async function storeText(key: string, text: string): Promise<void> {
  try {
    await keyValueStore.setItem(key, text);
  } catch (error) {
    logger.error(LogFeatures.LOGIN, `Auth0Actions | ${key} is not stored: `, String(error));
  }
}
