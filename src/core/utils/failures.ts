import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';

/** What a failure says for itself: some parts of the app reject with an error, others with a text. */
export function failureText(failure: unknown): string {
  return failure instanceof Error ? failure.message : String(failure);
}

/** A step whose failure is written into the log and holds nothing else up. */
export async function tryStep(name: string, step: () => unknown): Promise<void> {
  try {
    await step();
  } catch (error) {
    logger.error(LogFeatures.GENERAL, `App | ${name} failed: `, String(error));
  }
}
