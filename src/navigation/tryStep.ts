import { LogFeatures } from '../core/logging/LogFeatures';
import { logger } from '../core/logging/logger';

/** One step of the app's start. When it fails the log says so, and the steps after it still run. */
export async function tryStep(name: string, step: () => unknown): Promise<void> {
  try {
    await step();
  } catch (error) {
    logger.error(LogFeatures.GENERAL, `App | start | ${name} failed: `, String(error));
  }
}
