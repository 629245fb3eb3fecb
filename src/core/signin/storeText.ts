import { keyValueStore } from '../../platform/keyValueStore';
import { LogFeatures } from '../logging/LogFeatures';
import { logger } from '../logging/logger';

/** Stores a text that is not worth a failed sign-in. */
export async function storeText(key: string, text: string): Promise<void> {
  try {
    await keyValueStore.setItem(key, text);
  } catch (error) {
    logger.error(LogFeatures.LOGIN, `Auth0Actions | ${key} is not stored: `, String(error));
  }
}
