import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';

/** A step whose failure is written into the log and holds nothing else up. */
export async function tryStep(name: string, step: () => unknown): Promise<void> {
  try {
    await step();
  } catch (error) {
    logger.error(LogFeatures.GENERAL, `App | ${name} failed: `, String(error));
  }
}
