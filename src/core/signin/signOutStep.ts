import { failureText } from '../bff/failureText';
import { LogFeatures } from '../logging/LogFeatures';
import { logger } from '../logging/logger';
import { withinTime } from '../utils/withinTime';

const stepLimit = 10_000;

/** A part of the sign-out that must not keep the driver signed in: its failure and its silence are only logged. */
export async function signOutStep(name: string, step: () => unknown): Promise<void> {
  try {
    await withinTime(stepLimit, Promise.resolve(step()));
  } catch (error) {
    logger.error(LogFeatures.SIGNOUT, `Signout | ${name} failed: `, failureText(error));
  }
}
