import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';

/** Waits for the step and logs a failure, which must not keep the driver from going on. */
export async function tryWaiting(name: string, step: () => Promise<unknown>): Promise<void> {
  try {
    await step();
  } catch (error) {
    logger.error(LogFeatures.QUESTIONPATH, `QuestionPath | ${name} failed: `, error);
  }
}
