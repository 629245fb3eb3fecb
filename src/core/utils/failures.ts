import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';

/** The text of a failure: some parts of the app reject with an error, others with a text. */
export function failureText(failure: unknown): string {
  return failure instanceof Error ? failure.message : String(failure);
}

/** Runs a step. Its failure is only logged. */
export async function tryStep(name: string, step: () => unknown): Promise<void> {
  try {
    await step();
  } catch (error) {
    logger.error(LogFeatures.GENERAL, `App | ${name} failed: `, String(error));
  }
}
